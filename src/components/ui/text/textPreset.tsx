import { memo } from 'react';
import type { TextStyle } from 'react-native';
import { AppText, type AppTextProps, type FontStyle } from './AppText';

/** A text with a look of its own, over which the caller's style is laid. */
export const textPreset = (presetFontStyle?: FontStyle, presetStyle?: TextStyle) =>
  memo(function PresetText({ style, ...text }: AppTextProps) {
    return <AppText fontStyle={presetFontStyle} {...text} style={[presetStyle, style]} />;
  });
