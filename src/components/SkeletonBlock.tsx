import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { LinearGradient, type LinearGradientProps } from 'expo-linear-gradient';
import { layout } from '@/theme/layout';
import { ShimmerSweep } from './ShimmerSweep';

type SkeletonBlockProps = {
  wrapperStyle?: StyleProp<ViewStyle>;
  gradientStyle?: StyleProp<ViewStyle>;
  colors?: LinearGradientProps['colors'];
};

const BAND = ['#24173E', '#2D1D4A', '#24173E'] as const;
// Upright: a slanted band would show the straight edge of its box on tall posters.
const BAND_START = { x: 0.3, y: 0.2 };
const BAND_END = { x: 0.8, y: 0.2 };

/** A grey-violet block with a light band that sweeps across it, in step with all others. */
export const SkeletonBlock = memo(function SkeletonBlock({
  wrapperStyle,
  gradientStyle,
  colors = BAND,
}: SkeletonBlockProps) {
  const { width = layout.SCREEN_WIDTH, height = 80 } = StyleSheet.flatten(wrapperStyle) ?? {};
  return (
    <View style={{ width, height }}>
      <View style={[styles.face, wrapperStyle]}>
        <ShimmerSweep style={gradientStyle}>
          <LinearGradient colors={colors} start={BAND_START} end={BAND_END} style={styles.band} />
        </ShimmerSweep>
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  face: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: 0,
    overflow: 'hidden',
    backgroundColor: '#24173E',
  },
  band: { flex: 1 },
});
