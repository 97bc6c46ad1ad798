import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { PlayBadge } from './PlayBadge';

type VideoThumbnailCardProps = {
  imageUrl?: string;
  onPress?: () => void;
  width: number;
  height: number;
  hasPlayBadge: boolean;
  accessibilityLabel?: string;
};

/** The thumbnail of a video that isn't on YouTube. */
export const VideoThumbnailCard = memo(function VideoThumbnailCard({
  imageUrl,
  onPress,
  width,
  height,
  hasPlayBadge,
  accessibilityLabel,
}: VideoThumbnailCardProps) {
  return (
    <PosterImage
      source={imageUrl}
      width={width}
      height={height}
      borderRadius={8}
      onPress={onPress}
      accessibilityLabel={accessibilityLabel}
    >
      {hasPlayBadge && <PlayBadge style={styles.badge} />}
    </PosterImage>
  );
});

const styles = StyleSheet.create({
  badge: {
    left: moderateScale(7),
    bottom: moderateScale(7),
    width: moderateScale(28),
    height: moderateScale(28),
    borderRadius: moderateScale(5),
    backgroundColor: withOpacity(color.white, 0.35),
  },
});
