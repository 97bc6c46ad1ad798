import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { SkeletonSweep } from './SkeletonSweep';

type SkeletonBlockProps = {
  wrapperStyle?: StyleProp<ViewStyle>;
  /** Turns the sweep off, for blocks that are out of sight. */
  isStatic?: boolean;
};

const BAND_COLORS = [color.skeleton, color.subtleBackground, color.skeleton] as const;

/** A grey-violet block with a band of light that sweeps across it, in sync with all other blocks. */
export const SkeletonBlock = memo(function SkeletonBlock({ wrapperStyle, isStatic }: SkeletonBlockProps) {
  return (
    <View style={[styles.block, wrapperStyle]}>{!isStatic && <SkeletonSweep colors={BAND_COLORS} />}</View>
  );
});

const styles = StyleSheet.create({
  block: { width: layout.SCREEN_WIDTH, height: 80, overflow: 'hidden', backgroundColor: color.skeleton },
});
