import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { getYouTubeThumbnailUrl } from '@/platform/video/youTubeThumbnail';
import { moderateScale } from '@/theme/scale';
import { NO_IMAGE } from '@/utils/imageUrls';
import { matchYoutubeURL } from '@/utils/urls';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { PlayBadge } from './PlayBadge';

type YoutubeThumbnailCardProps = {
  videoUrl?: string;
  onPress?: () => void;
  width: number;
  height: number;
  hasPlayBadge?: boolean;
  accessibilityLabel?: string;
};

export const YoutubeThumbnailCard = memo(function YoutubeThumbnailCard({
  videoUrl,
  onPress,
  width,
  height,
  hasPlayBadge = true,
  accessibilityLabel,
}: YoutubeThumbnailCardProps) {
  const videoId = matchYoutubeURL(videoUrl);
  return (
    <View style={styles.frame}>
      <PosterImage
        source={videoId ? getYouTubeThumbnailUrl(videoId) : NO_IMAGE}
        normaliseSource={false}
        width={width}
        height={height}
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
});
