import { StyleSheet } from 'react-native';
import { color, withOpacity } from '@/theme/colors';
import { cornerClipping } from '@/theme/cornerClipping';
import { moderateScale } from '@/theme/scale';
import { AppText } from './text/AppText';

/** Strimzo's own rating, on a poster. */
export const PosterRating = ({ rating }: { rating: number | string }) => (
  <AppText text={rating} fontStyle="medium" style={styles.chip} />
);

const styles = StyleSheet.create({
  chip: {
    minWidth: moderateScale(27),
    paddingVertical: moderateScale(1),
    paddingHorizontal: moderateScale(4),
    borderRadius: moderateScale(4),
    ...cornerClipping,
    color: color.activeText,
    backgroundColor: withOpacity(color.background, 0.8),
    fontSize: moderateScale(13),
    textAlign: 'center',
  },
});
