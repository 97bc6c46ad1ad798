import { StyleSheet } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';

export const providerTextStyles = StyleSheet.create({
  label: {
    color: color.mutedText,
    fontSize: moderateScale(11),
    textTransform: 'capitalize',
    fontFamily: Typography.FONT_FAMILY_REGULAR,
  },
  name: {
    color: color.captionText,
    fontSize: moderateScale(12),
    flexWrap: 'wrap',
  },
});
