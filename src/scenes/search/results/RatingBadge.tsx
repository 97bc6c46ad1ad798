import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

/** Strimzo's own rating of a title, if it has one. */
export const RatingBadge = ({ rating }: { rating?: number | null }) =>
  !!rating && (
    <View style={styles.badge}>
      <AppText text={rating} fontStyle="medium" style={styles.text} />
    </View>
  );

const styles = StyleSheet.create({
  badge: {
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: moderateScale(20),
    minHeight: moderateScale(14),
    paddingHorizontal: moderateScale(3),
    borderRadius: 2,
    backgroundColor: color.rating,
  },
  text: { color: color.white, fontSize: moderateScale(11) },
});
