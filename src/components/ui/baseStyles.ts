import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { Typography } from '@/theme/typography';

// The browser hands the face down to plain texts inside; on phones a box ignores it.
const container: ViewStyle & Pick<TextStyle, 'fontFamily'> = {
  flex: 1,
  fontFamily: Typography.FONT_FAMILY_REGULAR,
  backgroundColor: color.background,
};

export const baseStyles = StyleSheet.create({ container });
