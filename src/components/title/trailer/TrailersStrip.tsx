import { memo, useMemo } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { TitleRecord, TrailerVideoRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { color, withOpacity } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { matchYoutubeURL } from '@/utils/urls';
import { sortTrailers } from '@/utils/title/trailers';
import { VideoThumbnailCard } from '@/components/player/thumbnail/VideoThumbnailCard';
import { YoutubeThumbnailCard } from '@/components/player/thumbnail/YoutubeThumbnailCard';
import { AppText } from '@/components/ui/text/AppText';
import { SectionTitle } from '@/components/ui/text/SectionTitle';

type TrailersStripProps = {
  data?: TrailerVideoRecord[];
  movieOrShowData?: TitleRecord;
  contentTypeOfSelected?: string;
  /** The URL of the trailer in the page's own player. */
  playingUrl?: string;
};

export const TrailersStrip = memo(function TrailersStrip({
  data,
  movieOrShowData,
  contentTypeOfSelected,
  playingUrl,
}: TrailersStripProps) {
  const navigation = useAppNavigation();
  const trailers = useMemo(() => sortTrailers(data), [data]);

  const playTrailer = (index: number) =>
    navigation.push('Trailer', {
      selectedIndex: index,
      movieId: null,
      pageName: SCREENS.MOVIE_DETAIL,
      contentTypeOfSelected,
      movieOrShowData,
    });

  return (
    <View>
      <SectionTitle text="More trailers and videos" style={styles.heading} />
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
        {trailers.map((trailer, index) => (
          <View key={index} style={styles.card}>
            <TrailerCard
              trailer={trailer}
              // The page already shows the first trailer at its top.
              hasPlayBadge={index > 0}
              onPress={trailer.video_url ? () => playTrailer(index) : undefined}
            />
            {!!playingUrl && trailer.video_url === playingUrl && (
              <View style={styles.nowPlaying}>
                <AppText text={UI_TEXT.nowPlaying} style={styles.nowPlayingText} />
              </View>
            )}
          </View>
        ))}
      </ScrollView>
    </View>
  );
});

const CARD_WIDTH = moderateScale(170);
const CARD_HEIGHT = CARD_WIDTH * (9 / 16);

type TrailerCardProps = { trailer: TrailerVideoRecord; hasPlayBadge: boolean; onPress?: () => void };

function TrailerCard({ trailer, ...cardProps }: TrailerCardProps) {
  const sharedProps = {
    ...cardProps,
    accessibilityLabel: trailer.title,
    width: CARD_WIDTH,
    height: CARD_HEIGHT,
  };
  return matchYoutubeURL(trailer.video_url) ? (
    <YoutubeThumbnailCard {...sharedProps} videoUrl={trailer.video_url} />
  ) : (
    <VideoThumbnailCard {...sharedProps} imageUrl={trailer.thumbnail_url} />
  );
}

const styles = StyleSheet.create({
  heading: { fontSize: moderateScale(15) },
  row: { gap: moderateScale(10), marginTop: moderateScale(10) },
  card: { width: CARD_WIDTH, height: CARD_HEIGHT },
  nowPlaying: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: moderateScale(6),
    backgroundColor: withOpacity(color.black, 0.6),
  },
  nowPlayingText: { color: color.white, fontSize: moderateScale(14) },
});
