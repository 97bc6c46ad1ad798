import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { ShimmerEffect } from './ShimmerEffect';

type SkeletonBlockProps = {
  wrapperStyle?: StyleProp<ViewStyle>;
  /** Turns the shimmer off, for blocks that are out of sight. */
  isStatic?: boolean;
};

const SHIMMER_COLORS = [color.skeleton, color.subtleBackground, color.skeleton] as const;

/** A grey-violet block that shimmers in sync with all other blocks. */
export const SkeletonBlock = memo(function SkeletonBlock({ wrapperStyle, isStatic }: SkeletonBlockProps) {
  return (
    <View style={[styles.block, wrapperStyle]}>{!isStatic && <ShimmerEffect colors={SHIMMER_COLORS} />}</View>
  );
});

const styles = StyleSheet.create({
  block: { width: layout.SCREEN_WIDTH, height: 80, overflow: 'hidden', backgroundColor: color.skeleton },
});
