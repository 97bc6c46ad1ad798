import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { logREAnalytics } from '@/account/engineEvents';
import { CONTENT_TYPE } from '@/constants/contentTypes';
import type { TitleRecord } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { findShortEnough } from '@/utils/title/titleEvents';
import { paidOrFree } from '@/utils/title/showings';
import { joinWithSlashes } from '@/utils/text';
import { commaSeparatedValues } from '@/utils/values';
import type { VideoPlayerProps } from './playerTypes';
import { pathWithShortNames } from './playPaths';

type PlayedTitle = Pick<
  VideoPlayerProps,
  'data' | 'provider' | 'episodeLabel' | 'source' | 'sectionTitle' | 'sourceWidget'
>;

const path = (...pieces: unknown[]) => joinWithSlashes('', ...pieces);
const isEpisode = (title?: TitleRecord | null) => title?.content_type === CONTENT_TYPE.SHOW;

/** "Season 2 : Episode 10" becomes "S2:E10". */
const episodeCode = (label = '') => label.replace('Season', 'S').replace('Episode', 'E').replace(/\s/g, '');

/** "/show/Low Tide/Sun NXT/S2:E10" */
function titlePath({ data, episodeLabel }: PlayedTitle, service = ''): string {
  const episode = isEpisode(data) ? [episodeCode(episodeLabel)] : [];
  return path(data?.content_type, data?.name, service, ...episode);
}

/** The same, short enough for analytics. */
export const shortTitlePath = (played: PlayedTitle): string =>
  pathWithShortNames(played.data?.name ?? '', played.provider?.provider?.name ?? '', (name, service) =>
    titlePath({ ...played, data: { ...played.data, name } }, service),
  );

/** "/Tamil/Drama,Crime/paid" */
const labelPath = (title: TitleRecord | null | undefined, price: string, cut = 0) => {
  const genres = commaSeparatedValues(title?.genres, 'name');
  return path(title?.primary_language?.name, genres.slice(0, cut ? -cut : undefined), price);
};

export const shortLabelPath = (title: TitleRecord | null | undefined, price: string): string =>
  findShortEnough(labelPath(title, price), labelPath(title, price, 10));

const getPriceType = (title: TitleRecord | null | undefined, withoutOffers: string) =>
  title?.where_to_watch?.length ? paidOrFree(title) : withoutOffers;

const getSeeAllSuffix = (source?: string) => (source === 'SubscriptionSeeAll' ? 'seeall' : '');

function originPath({ source, sectionTitle, sourceWidget }: PlayedTitle): string {
  const isForYou = source === 'ForYou';
  return path(
    source === 'SubscriptionScreen' ? 'Premium' : source,
    isForYou ? '' : sectionTitle || sourceWidget,
    getSeeAllSuffix(source),
    isForYou ? getOnboardingData(store.getState()).languages.onBoardingType : '',
  );
}

/** Reports the seconds spent on the player in full screen. */
export function trackWatchTime(played: PlayedTitle, seconds: number, isLeaving: boolean): void {
  const { data } = played;
  analyticsTracker.track('watch_duration', {
    eventAction: shortTitlePath(played),
    eventLabel: shortLabelPath(data, getPriceType(data, isLeaving ? '' : 'free')),
    eventValue: seconds,
    strimzo_id: String(data?.strimzo_id ?? ''),
    previous_page_data: originPath(played),
  });
}

/** Reports the watch position to the recommendation engine. */
export function logWatchPosition(
  { data, source, sectionTitle }: PlayedTitle,
  position: number,
  pageName: string,
) {
  const details = {
    event_category: 'watch_duration',
    event_action: position,
    event_label: `MovieDetail/${sectionTitle ?? ''}/${getSeeAllSuffix(source)}`,
    formatted_id: data ? getFormattedMovieId(data) : '',
    page_name: pageName,
  };
  logREAnalytics('watch_duration', details);
}

export function trackPlaybackFailure(played: PlayedTitle): void {
  const { data } = played;
  analyticsTracker.track('video_playback_failed', {
    eventAction: titlePath(played, data?.where_to_watch?.[0]?.provider?.name),
    eventLabel: labelPath(data, getPriceType(data, '')),
    eventValue: '',
    strimzo_id: String(data?.strimzo_id ?? ''),
  });
}
