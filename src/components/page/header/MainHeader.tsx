import { memo } from 'react';
import { Animated, Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BlurView } from 'expo-blur';
import { platformName } from '@/platform/platformName';
import { color, withOpacity } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { HeaderProfileButton } from './HeaderProfileButton';
import { MainHeaderTitle } from './MainHeaderTitle';

export const MAIN_HEADER_HEIGHT = moderateScale(60);

/**
 * A nearly opaque background, for platforms where the blur doesn't hide the content under the header: Android doesn't
 * blur at all, and browsers don't blur behind elements that fade in.
 */
export const blurFallbackStyle = Platform.select({
  ios: undefined,
  default: { backgroundColor: withOpacity(color.background, 0.96) },
});

/** Returns a style that fades in the header's blur over the first 100 points of scrolling. */
export const getHeaderBlurStyle = (scrollOffset: Animated.Value): Animated.WithAnimatedValue<ViewStyle> => ({
  opacity: scrollOffset.interpolate({
    inputRange: [0, 100],
    outputRange: [0, platformName() === 'ios' ? 0.95 : 1],
    extrapolate: 'clamp',
  }),
});

type MainHeaderProps = {
  /** Determines the heading. Routes without a heading get `HomeTopBar` instead. */
  route?: string;
  /** "HomeScreen" adds the profile button. */
  screenName?: string;
  /** If set, the header floats over the content and blurs it with this style. */
  blurViewStyle?: Animated.WithAnimatedValue<ViewStyle>;
};

export const MainHeader = memo(function MainHeader({ route, screenName, blurViewStyle }: MainHeaderProps) {
  const { top } = useSafeAreaInsets();
  const positionStyle = blurViewStyle
    ? [styles.floating, { height: MAIN_HEADER_HEIGHT + top, paddingTop: top }]
    : { marginTop: top };

  return (
    <View style={[styles.bar, positionStyle]}>
      {blurViewStyle && (
        <Animated.View style={[StyleSheet.absoluteFill, blurFallbackStyle, blurViewStyle]}>
          <BlurView
            tint={platformName() === 'ios' ? 'systemUltraThinMaterialDark' : 'dark'}
            intensity={44}
            style={StyleSheet.absoluteFill}
          />
        </Animated.View>
      )}
      <View style={styles.heading}>
        <MainHeaderTitle route={route} />
      </View>
      {screenName === 'HomeScreen' && <HeaderProfileButton />}
    </View>
  );
});

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: MAIN_HEADER_HEIGHT,
    paddingHorizontal: PAGE_MARGIN,
  },
  floating: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 10 },
  heading: { flex: 1 },
});
