import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TrailerVideoRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { getYouTubeThumbnailUrl } from '@/platform/video/youTubeThumbnail';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { matchYoutubeURL } from '@/utils/urls';
import { AppText } from '@/components/ui/text/AppText';
import { PlaceholderImage } from '@/components/ui/image/PlaceholderImage';

type TrailerListRowProps = {
  item: TrailerVideoRecord;
  /** Replaces the trailer's own name. */
  movieName?: string;
  onPress: () => void;
};

/** One of the trailers that play next. It's dimmed, so that the current one stands out. */
export const TrailerListRow = memo(function TrailerListRow({
  item: trailer,
  movieName,
  onPress,
}: TrailerListRowProps) {
  const youTubeId = matchYoutubeURL(trailer.video_url);
  const name = movieName || trailer.title;
  return (
    <Touchable testID="trailer" accessibilityLabel={name} onPress={onPress}>
      <PlaceholderImage
        source={{
          uri: youTubeId ? getYouTubeThumbnailUrl(youTubeId) : (trailer.url ?? trailer.thumbnail_url),
        }}
        contentFit="cover"
        style={styles.still}
      >
        <View style={styles.shade}>
          <View style={styles.playBadge}>
            <Image
              source={IMAGES.play_green}
              tintColor={color.white}
              contentFit="contain"
              style={styles.playIcon}
            />
          </View>
        </View>
      </PlaceholderImage>
      <AppText text={name} fontStyle="medium" numberOfLines={2} style={styles.name} />
    </Touchable>
  );
});

const styles = StyleSheet.create({
  still: { height: moderateScale(225) },
  shade: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: withOpacity(color.background, 0.6),
  },
  playBadge: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(55),
    height: moderateScale(39),
    borderRadius: moderateScale(6),
    backgroundColor: withOpacity(color.error, 0.5),
  },
  playIcon: { width: moderateScale(16), height: moderateScale(16) },
  name: {
    marginTop: moderateScale(8),
    marginBottom: moderateScale(18),
    paddingHorizontal: moderateScale(16),
    color: color.softText,
    fontSize: moderateScale(14),
  },
});
