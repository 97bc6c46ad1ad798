import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { ShimmerSweep, type ShimmerSweepProps } from './ShimmerSweep';

type SkeletonBlockProps = {
  wrapperStyle?: StyleProp<ViewStyle>;
  gradientStyle?: StyleProp<ViewStyle>;
  colors?: ShimmerSweepProps['colors'];
};

const BAND = [color.skeleton, '#2D1D4A', color.skeleton] as const;

/** A grey-violet block with a light band that sweeps across it, in step with all others. */
export const SkeletonBlock = memo(function SkeletonBlock({
  wrapperStyle,
  gradientStyle,
  colors = BAND,
}: SkeletonBlockProps) {
  const { width = layout.SCREEN_WIDTH, height = 80 } = StyleSheet.flatten(wrapperStyle) ?? {};
  return (
    <View style={{ width, height }}>
      <View style={[styles.face, wrapperStyle, styles.whole]}>
        <ShimmerSweep colors={colors} style={gradientStyle} />
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  // A width in per cent has counted already.
  whole: { width: '100%', height: '100%' },
  face: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: 0,
    overflow: 'hidden',
    backgroundColor: color.skeleton,
  },
});
