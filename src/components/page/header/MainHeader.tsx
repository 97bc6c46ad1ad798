import { memo, useEffect, useRef } from 'react';
import { Animated, Platform, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BlurView } from 'expo-blur';
import { platformName } from '@/platform/platformName';
import { color, faded } from '@/theme/colors';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import { HeaderProfileButton } from './HeaderProfileButton';
import { MainHeaderTitle } from './MainHeaderTitle';

export const MAIN_HEADER_HEIGHT = moderateScale(60);

/**
 * Android phones blur nothing, and browsers nothing that fades in. What runs under a header would be read with it there.
 */
export const groundOfBlur = Platform.select({
  ios: undefined,
  default: { backgroundColor: faded(color.background, 0.96) },
});

/** Blurs what runs under the header, more and more over the first points of scrolling. */
export const blurUnderHeader = (scrolled: Animated.Value): Animated.WithAnimatedValue<ViewStyle> => ({
  opacity: scrolled.interpolate({
    inputRange: [0, 100],
    outputRange: [0, platformName() === 'ios' ? 0.95 : 1],
    extrapolate: 'clamp',
  }),
});

type MainHeaderProps = {
  /** Chooses the title; Home's bar when there is none. */
  route?: string;
  /** Floats over the content. */
  translucent?: boolean;
  /** "HomeScreen" has the profile button. */
  screenName?: string;
  /** Fades the blur behind the header in and out. Without a value it stays as it is. */
  onScroll?: boolean;
  /** Its opacity wins over the fade. */
  blurViewStyle?: Animated.WithAnimatedValue<ViewStyle>;
  style?: StyleProp<ViewStyle>;
};

export const MainHeader = memo(function MainHeader({
  route,
  translucent = false,
  screenName = '',
  onScroll,
  blurViewStyle,
  style,
}: MainHeaderProps) {
  const { top } = useSafeAreaInsets();
  const blurOpacity = useRef(new Animated.Value(0)).current;

  useEffect(() => {
    if (onScroll === undefined) return;
    Animated.timing(blurOpacity, { toValue: onScroll ? 1 : 0, duration: 80, useNativeDriver: false }).start();
  }, [onScroll, blurOpacity]);

  const place = translucent
    ? [styles.floating, { height: MAIN_HEADER_HEIGHT + top, paddingTop: top }]
    : { marginTop: top };

  return (
    <View style={[styles.bar, place, style]}>
      <Animated.View style={[StyleSheet.absoluteFill, groundOfBlur, { opacity: blurOpacity }, blurViewStyle]}>
        <BlurView
          tint={platformName() === 'ios' ? 'systemUltraThinMaterialDark' : 'dark'}
          intensity={44}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
      <View style={styles.title}>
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
    paddingHorizontal: PAGE_EDGE,
  },
  floating: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 10 },
  title: { flex: 1 },
});
