import { memo } from 'react';
import { AppText, type AppTextProps } from './AppText';

/** Creates an `AppText` with default props. Its `style` adds to the default one instead of replacing it. */
export const createTextPreset = ({ style: presetStyle, ...preset }: AppTextProps = {}) =>
  memo(function PresetText({ style, ...props }: AppTextProps) {
    return <AppText {...preset} {...props} style={[presetStyle, style]} />;
  });
