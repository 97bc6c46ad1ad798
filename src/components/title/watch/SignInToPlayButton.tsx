import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { WatchButtonFrame, watchButtonStyles } from './WatchButtonFrame';

const TEXT_COLOR = color.background;
const ALERT_COLOR = '#FF6B6B';

/** Replaces "Play" for users who bought a plan without an account. */
export const SignInToPlayButton = ({ onPress }: { onPress: () => void }) => (
  <View>
    <View style={styles.notice}>
      <Image
        source={IMAGES.information}
        contentFit="contain"
        tintColor={ALERT_COLOR}
        style={styles.noticeIcon}
      />
      <AppText text="Sign in required to access content" fontStyle="medium" style={styles.noticeText} />
    </View>
    <WatchButtonFrame onPress={onPress}>
      <View style={styles.signInLabel}>
        <AppText text="Sign In" fontStyle="semiBold" style={watchButtonStyles.caption} />
        <Image
          source={IMAGES.rightNewArrow}
          contentFit="contain"
          tintColor={TEXT_COLOR}
          style={styles.arrow}
        />
      </View>
      <View style={watchButtonStyles.divider} />
      <AppText text="You will not be able to play this title without signing in" style={styles.reason} />
    </WatchButtonFrame>
  </View>
);

const styles = StyleSheet.create({
  arrow: { width: moderateScale(10), height: moderateScale(10), marginLeft: moderateScale(5) },
  notice: { flexDirection: 'row', alignItems: 'center', marginBottom: moderateScale(8) },
  noticeIcon: { width: moderateScale(14), height: moderateScale(14), marginRight: moderateScale(6) },
  noticeText: { color: ALERT_COLOR, fontSize: moderateScale(13) },
  signInLabel: { flexDirection: 'row', alignItems: 'center', width: '21%' },
  reason: { flex: 1, color: TEXT_COLOR, fontSize: moderateScale(12) },
});
