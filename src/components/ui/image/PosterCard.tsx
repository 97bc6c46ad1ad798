import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { moderateScale } from '@/theme/scale';
import { Touchable } from '../button/Touchable';
import { PlaceholderImage, type PlaceholderImageProps } from './PlaceholderImage';

type PosterCardProps = Pick<
  PlaceholderImageProps,
  'source' | 'style' | 'borderRadius' | 'placeholderSize' | 'children'
> & {
  onPress?: () => void;
  accessibilityLabel?: string;
  /** Whether the poster is selected, if it's one of several choices. */
  'aria-selected'?: boolean;
};

export const PosterCard = memo(function PosterCard({
  onPress,
  accessibilityLabel,
  'aria-selected': isSelected,
  style,
  borderRadius = 10,
  ...imageProps
}: PosterCardProps) {
  return (
    <Touchable accessibilityLabel={accessibilityLabel} aria-selected={isSelected} onPress={onPress}>
      <PlaceholderImage {...imageProps} borderRadius={borderRadius} style={[styles.card, style]} />
    </Touchable>
  );
});

const styles = StyleSheet.create({ card: { width: moderateScale(100), height: moderateScale(130) } });
