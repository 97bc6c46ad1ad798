import type { ReactNode } from 'react';
import { StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { formatRunTime } from '@/utils/title/titleFacts';
import { isFreeToWatch, isFreeOnYouTube } from '@/utils/title/watchOptions';
import { AppText } from '@/components/ui/text/AppText';
import { GradientView } from '@/components/ui/image/GradientView';
import { getRowType } from './rowTypes';
import { PosterRating } from '@/components/ui/PosterRating';

type PosterOverlaysProps = { title: TitleRecord; section: string };

const renderRating = ({ strimzo_rating }: TitleRecord) =>
  Number(strimzo_rating) ? <PosterRating rating={strimzo_rating!} /> : undefined;

/**
 * The rating, "FREE" tag, play badge and runtime on a poster. In feeds, screen readers skip the poster, so
 * `FeedTitleCard` includes the rating and the tag in its own label.
 */
export function PosterOverlays({ title, section }: PosterOverlaysProps) {
  const { isWide, opens } = getRowType(section);
  if (isWide) {
    return (
      <>
        {opens !== 'trailer' && <View style={styles.rating}>{renderRating(title)}</View>}
        <PlayStrip title={title} section={section} />
      </>
    );
  }
  const rating = renderRating(title);
  const tag = getTagText(title, section);
  return (
    <>
      <View style={styles.topRow}>
        {/* Swallows taps, so that the rating doesn't open the title. */}
        {rating && (
          <TouchableWithoutFeedback accessible={false} focusable={false}>
            <View>{rating}</View>
          </TouchableWithoutFeedback>
        )}
        {!!tag && (
          <View style={styles.tag}>
            <AppText text={tag} fontStyle="semiBold" style={styles.tagText} />
          </View>
        )}
      </View>
      {section === 'showPopUp' && <PlayStrip title={title} section={section} />}
    </>
  );
}

function getTagText(title: TitleRecord, section: string): string {
  if (isFreeToWatch(title)) return UI_TEXT.free.toUpperCase();
  // In this row, shows with several seasons have a free one.
  return section === 'widget7' && (title.seasons?.length ?? 0) > 1 ? UI_TEXT.freeSeason : '';
}

/**
 * A play badge for trailers and free YouTube videos, and the runtime of everything but trailers. On narrow posters, the
 * runtime only appears next to a badge.
 */
function PlayStrip({ title, section }: PosterOverlaysProps) {
  const { isWide, opens } = getRowType(section);
  const isTrailer = opens === 'trailer';
  const hasPlayBadge = isTrailer || isFreeOnYouTube(title);
  const runTime = !isTrailer && (hasPlayBadge || isWide) && formatRunTime(title);
  return (
    <View style={styles.playStrip}>
      {hasPlayBadge && (
        <View style={styles.playBadge}>
          <Image source={IMAGES.play_green} contentFit="contain" style={styles.playIcon} />
        </View>
      )}
      {!!runTime && (
        <View style={[styles.runTime, !hasPlayBadge && styles.runTimeOnRight]}>
          <AppText text={runTime} fontStyle="medium" style={styles.runTimeText} />
        </View>
      )}
    </View>
  );
}

const ROUTES_WITH_GRADIENT = ['SeeAll', 'SimilarMovies', 'CastDetail'];
const GRADIENT_COLORS = [withOpacity(color.card, 0), withOpacity(color.card, 0.75), color.card] as const;

type WatchlistCornerProps = {
  poster: { width: number; height: number };
  section: string;
  routeName: string;
  button?: ReactNode;
};

/**
 * The watchlist button on a poster in a grid. It must be a sibling of the card's `Touchable`, because screen readers
 * skip buttons inside one.
 */
export function WatchlistCorner({ poster, section, routeName, button }: WatchlistCornerProps) {
  if (!button || routeName === 'HomeScreen' || section === 'showPopUp' || getRowType(section).isWide)
    return null;
  return (
    <View style={[styles.overPoster, { width: poster.width, height: poster.height }]}>
      {ROUTES_WITH_GRADIENT.includes(routeName) && (
        <GradientView colors={GRADIENT_COLORS} style={styles.gradient} />
      )}
      <View style={styles.watchlistButton}>{button}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  rating: { position: 'absolute', top: moderateScale(5), left: moderateScale(5) },
  // With large text, the tag wraps below the rating.
  topRow: {
    position: 'absolute',
    top: moderateScale(5),
    left: moderateScale(5),
    right: moderateScale(5),
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: moderateScale(3),
    pointerEvents: 'box-none',
  },
  tag: {
    marginLeft: 'auto',
    justifyContent: 'center',
    height: moderateScale(19),
    paddingHorizontal: moderateScale(5),
    borderRadius: moderateScale(4),
    backgroundColor: color.activeText,
    pointerEvents: 'none',
  },
  tagText: { color: color.background, fontSize: moderateScale(9) },
  playStrip: {
    position: 'absolute',
    left: moderateScale(5),
    right: moderateScale(5),
    bottom: moderateScale(5),
    height: '30%',
    flexDirection: 'row',
    alignItems: 'flex-end',
    pointerEvents: 'none',
  },
  playBadge: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(20),
    height: moderateScale(20),
    borderRadius: moderateScale(4),
    backgroundColor: withOpacity(color.background, 0.7),
  },
  playIcon: { width: moderateScale(10), height: moderateScale(10) },
  runTime: {
    justifyContent: 'center',
    height: moderateScale(20),
    marginLeft: moderateScale(4),
    paddingHorizontal: moderateScale(5),
    borderRadius: moderateScale(4),
    backgroundColor: withOpacity(color.background, 0.7),
  },
  runTimeOnRight: { marginLeft: 'auto' },
  runTimeText: { color: color.white, fontSize: moderateScale(11) },
  overPoster: { position: 'absolute', top: 0, left: 0, pointerEvents: 'box-none' },
  gradient: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: '50%',
    borderBottomLeftRadius: moderateScale(10),
    borderBottomRightRadius: moderateScale(10),
    pointerEvents: 'none',
  },
  watchlistButton: {
    position: 'absolute',
    right: moderateScale(6),
    bottom: moderateScale(6),
    borderRadius: moderateScale(5),
    // Keeps the button visible on every poster.
    backgroundColor: withOpacity(color.background, 0.7),
  },
});
