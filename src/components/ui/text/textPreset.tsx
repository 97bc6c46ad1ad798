import { memo } from 'react';
import { AppText, type AppTextProps } from './AppText';

/** A text with a look of its own, over which the caller's style is laid. */
export const textPreset = ({ style: presetStyle, ...preset }: AppTextProps = {}) =>
  memo(function PresetText({ style, ...text }: AppTextProps) {
    return <AppText {...preset} {...text} style={[presetStyle, style]} />;
  });
