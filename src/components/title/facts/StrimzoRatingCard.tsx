import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { AppText } from '@/components/ui/text/AppText';

type StrimzoRatingCardProps = {
  rating?: number | null;
  /** Tapping the card opens this title's reviews. */
  data?: TitleRecord;
};

/** Our own rating of a title. */
export function StrimzoRatingCard({ rating, data }: StrimzoRatingCardProps) {
  const navigation = useAppNavigation();
  if (!Number(rating)) return null;

  return (
    <Touchable
      disabled={!data}
      onPress={data && (() => navigation.push('Review', { reviewData: data }))}
      style={styles.row}
    >
      <View style={styles.box}>
        <AppText text={Number(rating).toFixed(1)} fontStyle="semiBold" style={styles.rating} />
        <Image source={IMAGES.strimzayRating} contentFit="contain" style={styles.logo} />
      </View>
      <AppText text={UI_TEXT.strimzoRating} fontStyle="medium" style={styles.caption} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(6) },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(4),
    height: moderateScale(24),
    paddingHorizontal: moderateScale(6),
    borderRadius: moderateScale(4),
    backgroundColor: withOpacity(color.background, 0.8),
  },
  rating: { color: color.white, fontSize: moderateScale(12) },
  logo: { width: moderateScale(14), height: moderateScale(14) },
  caption: { color: color.captionText, fontSize: moderateScale(11) },
});
