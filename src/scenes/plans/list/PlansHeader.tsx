import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BlurView } from 'expo-blur';
import { Touchable } from '@/components/ui/button/Touchable';
import { blurFallbackStyle } from '@/components/page/header/MainHeader';
import { useGoBack } from '@/components/page/useGoBack';
import { Image } from '@/platform/Image';
import { platformName } from '@/platform/platformName';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { sharePlans } from '../sharePlans';

export const PLANS_HEADER_HEIGHT = moderateScale(40);

const SHARE_MESSAGE = 'Watch More. Pay Less. Check our bundled subscription plans on Strimzo.';

/** Stays at the top of the page, and blurs the plans that scroll under it. */
export function PlansHeader({ scrollY }: { scrollY: Animated.Value }) {
  const goBack = useGoBack();
  const { top } = useSafeAreaInsets();
  const opacity = scrollY.interpolate({ inputRange: [0, 100], outputRange: [0, 1], extrapolate: 'clamp' });
  return (
    <View style={[styles.header, { height: top + PLANS_HEADER_HEIGHT, paddingTop: top }]}>
      <Animated.View style={[StyleSheet.absoluteFill, blurFallbackStyle, { opacity }]}>
        <BlurView
          tint={platformName() === 'ios' ? 'systemUltraThinMaterialLight' : 'light'}
          intensity={30}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
      <Touchable accessibilityLabel="Back" hitSlop={16} onPress={goBack} style={styles.backButton}>
        <Image source={IMAGES.backward_arrow} contentFit="contain" style={styles.icon} />
      </Touchable>
      <Touchable accessibilityLabel="Share" hitSlop={16} onPress={() => void sharePlans(SHARE_MESSAGE)}>
        <Image source={IMAGES.shareIcon} contentFit="contain" style={styles.icon} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: PAGE_MARGIN,
  },
  backButton: { justifyContent: 'center', width: 50, height: 25 },
  icon: { width: moderateScale(18), height: moderateScale(18) },
});
