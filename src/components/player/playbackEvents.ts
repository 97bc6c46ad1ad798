import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { logREAnalytics } from '@/account/recommendationEvents';
import { CONTENT_TYPE } from '@/constants/contentTypes';
import type { TitleRecord } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { findShortEnoughText } from '@/utils/title/titleEvents';
import { getPriceType } from '@/utils/title/watchOptions';
import { joinWithSlashes } from '@/utils/text';
import { commaSeparatedValues } from '@/utils/values';
import type { VideoPlayerProps } from './playerTypes';
import { buildShortPath } from './playPaths';

type Playback = Pick<
  VideoPlayerProps,
  'data' | 'provider' | 'episodeLabel' | 'source' | 'sectionTitle' | 'sourceWidget'
>;

const buildPath = (...parts: unknown[]) => joinWithSlashes('', ...parts);
const isSeries = (title?: TitleRecord | null) => title?.content_type === CONTENT_TYPE.SHOW;

/** "Season 2 : Episode 10" becomes "S2:E10". */
const abbreviateEpisodeLabel = (label = '') =>
  label.replace('Season', 'S').replace('Episode', 'E').replace(/\s/g, '');

/** Returns a path such as "/show/Low Tide/Sun NXT/S2:E10". */
function getPlaybackPath({ data, episodeLabel }: Playback, service = ''): string {
  const episode = isSeries(data) ? [abbreviateEpisodeLabel(episodeLabel)] : [];
  return buildPath(data?.content_type, data?.name, service, ...episode);
}

export const getShortPlaybackPath = (playback: Playback): string =>
  buildShortPath(playback.data?.name ?? '', playback.provider?.provider?.name ?? '', (name, service) =>
    getPlaybackPath({ ...playback, data: { ...playback.data, name } }, service),
  );

const joinGenres = (title?: TitleRecord | null) => commaSeparatedValues(title?.genres, 'name');

/** Returns a label such as "/Tamil/Drama,Crime/paid". */
const getEventLabel = (
  title: TitleRecord | null | undefined,
  priceType: string,
  genres = joinGenres(title),
) => buildPath(title?.primary_language?.name, genres, priceType);

export const getShortEventLabel = (title: TitleRecord | null | undefined, priceType: string): string =>
  findShortEnoughText(
    getEventLabel(title, priceType),
    getEventLabel(title, priceType, joinGenres(title).slice(0, -10)),
  );

const getPriceTypeOrFallback = (title: TitleRecord | null | undefined, fallback: string) =>
  title?.where_to_watch?.length ? getPriceType(title) : fallback;

const getSeeAllSegment = (source?: string) => (source === 'SubscriptionSeeAll' ? 'seeall' : '');

/** Returns where the user came from, such as "/Premium/Trending//". */
function getOriginPath({ source, sectionTitle, sourceWidget }: Playback): string {
  const isForYou = source === 'ForYou';
  return buildPath(
    source === 'SubscriptionScreen' ? 'Premium' : source,
    isForYou ? '' : sectionTitle || sourceWidget,
    getSeeAllSegment(source),
    isForYou ? getOnboardingData(store.getState()).languages.onBoardingType : '',
  );
}

/** Reports the seconds that the user spent in the full-screen player. */
export function reportWatchTime(playback: Playback, seconds: number, isLeaving: boolean): void {
  const { data } = playback;
  analyticsTracker.track('watch_duration', {
    eventAction: getShortPlaybackPath(playback),
    eventLabel: getShortEventLabel(data, getPriceTypeOrFallback(data, isLeaving ? '' : 'free')),
    eventValue: seconds,
    strimzo_id: String(data?.strimzo_id ?? ''),
    previous_page_data: getOriginPath(playback),
  });
}

/** Reports the watch position to the recommendation engine. */
export function reportWatchPosition(
  { data, source, sectionTitle }: Playback,
  position: number,
  routeName: string,
) {
  const details = {
    event_category: 'watch_duration',
    event_action: position,
    event_label: `MovieDetail/${sectionTitle ?? ''}/${getSeeAllSegment(source)}`,
    formatted_id: data ? getFormattedMovieId(data) : '',
    page_name: routeName,
  };
  logREAnalytics('watch_duration', details);
}

export function reportPlaybackFailure(playback: Playback): void {
  const { data } = playback;
  analyticsTracker.track('video_playback_failed', {
    eventAction: getPlaybackPath(playback, data?.where_to_watch?.[0]?.provider?.name),
    eventLabel: getEventLabel(data, getPriceTypeOrFallback(data, '')),
    eventValue: '',
    strimzo_id: String(data?.strimzo_id ?? ''),
  });
}
