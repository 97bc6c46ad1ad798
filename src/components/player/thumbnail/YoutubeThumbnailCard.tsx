import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { youTubeStill } from '@/platform/video/youTubeStill';
import { moderateScale } from '@/theme/scale';
import { NO_PICTURE } from '@/utils/pictures';
import { matchYoutubeURL } from '@/utils/webAddress';
import { PosterImage } from '@/components/ui/picture/PosterImage';
import { PlayBadge } from './PlayBadge';

type YoutubeThumbnailCardProps = {
  videoUrl?: string;
  onPress?: () => void;
  imageWidth?: number;
  imageHeight?: number;
  /** The frame takes the size of the still, in place of cutting it to that of a row's card. */
  fullWidth?: boolean;
  hasPlayBadge?: boolean;
  accessibilityLabel?: string;
};

const WIDTH = moderateScale(168);
const HEIGHT = moderateScale(95);

/** The still of a YouTube video. */
export const YoutubeThumbnailCard = memo(function YoutubeThumbnailCard({
  videoUrl,
  onPress,
  imageWidth,
  imageHeight,
  fullWidth = false,
  hasPlayBadge = true,
  accessibilityLabel,
}: YoutubeThumbnailCardProps) {
  const id = matchYoutubeURL(videoUrl);
  return (
    <View style={[styles.frame, !fullWidth && styles.card]}>
      <PosterImage
        source={id ? youTubeStill(id) : NO_PICTURE}
        normaliseSource={false}
        width={imageWidth || WIDTH}
        height={imageHeight || HEIGHT}
        borderRadius={moderateScale(6)}
        onPress={onPress}
        accessibilityLabel={accessibilityLabel}
      >
        {hasPlayBadge && <PlayBadge />}
      </PosterImage>
    </View>
  );
});

const styles = StyleSheet.create({
  frame: { overflow: 'hidden', borderRadius: moderateScale(6) },
  card: { width: WIDTH, height: HEIGHT },
});
