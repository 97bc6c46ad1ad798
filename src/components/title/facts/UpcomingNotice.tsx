import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

type UpcomingNoticeProps = {
  /** Such as "Releasing on 04 Jun 2026". */
  text: string;
  /** The time left, such as "3 days to go". May be empty. */
  timeLeft?: string;
  /** Larger text, for matches and tournaments: their exact time matters more than a film's. */
  isLarge?: boolean;
};

export const UpcomingNotice = ({ text, timeLeft, isLarge = false }: UpcomingNoticeProps) => (
  <View style={styles.row}>
    <Image source={IMAGES.information_new} contentFit="contain" style={styles.icon} />
    <AppText text={text} fontStyle="semiBold" style={[styles.text, isLarge && styles.largeText]} />
    {!!timeLeft && (
      <>
        <View style={styles.divider} />
        <AppText text={timeLeft} style={[styles.timeLeft, isLarge && styles.largeTimeLeft]} />
      </>
    )}
  </View>
);

const LARGE_FONT = { fontSize: moderateScale(15) };

const styles = StyleSheet.create({
  // As wide as the buttons below it. If that is too narrow, `timeLeft` wraps.
  row: { flexDirection: 'row', alignItems: 'center', width: '94%' },
  icon: { width: moderateScale(18), height: moderateScale(18) },
  text: { flexShrink: 0, marginLeft: 5, color: color.highlight, fontSize: moderateScale(12) },
  divider: {
    width: moderateScale(1),
    height: moderateScale(25),
    marginHorizontal: moderateScale(10),
    backgroundColor: color.captionText,
  },
  timeLeft: { flexShrink: 1, color: color.white, fontSize: moderateScale(12) },
  largeTimeLeft: LARGE_FONT,
  largeText: { ...LARGE_FONT, color: color.highlight },
});
