import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { PlaceholderImage } from '@/components/ui/image/PlaceholderImage';
import type { EpisodeRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { NO_IMAGE } from '@/utils/imageUrls';

type EpisodeRowProps = { episode: EpisodeRecord; hasPlayBadge: boolean; onPress: () => void };

/** An episode in a season's list. */
export function EpisodeRow({ episode, hasPlayBadge, onPress }: EpisodeRowProps) {
  const { name, season_number, episode_number, air_date, runTime, backdrop_url, backdrops } = episode;
  const captionParts = [
    season_number === undefined ? '' : `Season ${season_number}`,
    episode_number
      ? `Episode ${episode_number}`
      : (getFormattedDateToDisplay(air_date?.slice(0, 10), 'D MMM YYYY') ?? ''),
  ].filter(Boolean);
  return (
    <Touchable onPress={onPress} style={styles.row}>
      <PlaceholderImage
        source={{ uri: backdrop_url || backdrops?.[0]?.url || NO_IMAGE }}
        placeholderSize={styles.placeholder}
        contentFit="contain"
        borderRadius={moderateScale(6)}
        style={styles.still}
      />
      <View style={styles.textColumn}>
        <AppText text={name} fontStyle="bold" numberOfLines={2} style={styles.name} />
        <View style={styles.captionRow}>
          {captionParts.map((part, index) => (
            <Fragment key={index}>
              {index > 0 && <View style={styles.dot} />}
              <AppText text={part} style={styles.caption} />
            </Fragment>
          ))}
        </View>
        <AppText text={runTime} numberOfLines={1} style={styles.caption} />
      </View>
      {hasPlayBadge && (
        <View style={styles.playBadge}>
          <Image source={IMAGES.play_green} contentFit="contain" style={styles.playIcon} />
        </View>
      )}
    </Touchable>
  );
}

const ROW_HEIGHT = moderateScale(72);
const GAP = moderateScale(10);
export const EPISODE_HEIGHT_WITH_GAP = ROW_HEIGHT + GAP;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: ROW_HEIGHT,
    marginHorizontal: PAGE_MARGIN,
    marginBottom: GAP,
    paddingRight: moderateScale(8),
    borderRadius: moderateScale(6),
    backgroundColor: color.card,
  },
  still: { width: moderateScale(121), height: ROW_HEIGHT },
  placeholder: { width: moderateScale(48), height: moderateScale(48) },
  textColumn: {
    flex: 1,
    gap: moderateScale(2),
    marginVertical: moderateScale(3),
    marginHorizontal: moderateScale(12),
  },
  name: { color: color.white, fontSize: moderateScale(13), lineHeight: moderateScale(16) },
  captionRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: moderateScale(6) },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: color.separator },
  caption: { color: color.captionText, fontSize: moderateScale(11) },
  playBadge: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(30),
    height: moderateScale(30),
    borderRadius: moderateScale(15),
    backgroundColor: withOpacity(color.black, 0.5),
  },
  playIcon: { width: moderateScale(14), height: moderateScale(14) },
});
