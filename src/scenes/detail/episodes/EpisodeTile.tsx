import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import type { EpisodeRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale, Scale } from '@/theme/scale';
import { NO_IMAGE } from '@/utils/imageUrls';
import { formatDateMMDDYY } from '@/utils/dates';

type EpisodeTileProps = { episode: EpisodeRecord; onPress: (episode: EpisodeRecord) => void };

/** An episode in the grid of all episodes. */
export const EpisodeTile = memo(function EpisodeTile({ episode, onPress }: EpisodeTileProps) {
  const { season_number, episode_number, air_date, name, poster_url } = episode;
  const codes = [season_number && `S${season_number} `, episode_number && `E${episode_number} `];
  const airDate = formatDateMMDDYY(air_date?.slice(0, 10));
  return (
    <Touchable onPress={() => onPress(episode)} style={styles.tile}>
      <PosterImage
        source={poster_url || NO_IMAGE}
        width={TILE_WIDTH}
        height={moderateScale(120)}
        // Only our image server has smaller versions, so load images from a CDN as they are.
        normaliseSource={!poster_url?.includes('cdn')}
      />
      <AppText text={codes.filter(Boolean).join('- ') + airDate} numberOfLines={1} style={styles.caption} />
      <AppText text={name} fontStyle="bold" numberOfLines={2} style={styles.name} />
    </Touchable>
  );
});

const TILE_WIDTH = (Scale.screenWidth - 2 * PAGE_MARGIN - moderateScale(10)) / 2;

const styles = StyleSheet.create({
  tile: { width: TILE_WIDTH, marginBottom: moderateScale(24) },
  caption: { marginTop: moderateScale(6), color: color.captionText, fontSize: moderateScale(11) },
  name: { marginTop: moderateScale(2), color: color.white, fontSize: moderateScale(14) },
});
