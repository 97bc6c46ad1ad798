import { memo } from 'react';
import { AppText, type AppTextProps } from './AppText';

/** The caller's style is added to the preset one. */
export const createTextPreset = ({ style: presetStyle, ...preset }: AppTextProps = {}) =>
  memo(function PresetText({ style, ...props }: AppTextProps) {
    return <AppText {...preset} {...props} style={[presetStyle, style]} />;
  });
