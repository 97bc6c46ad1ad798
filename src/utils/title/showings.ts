import { parseDate } from '@/constants/parseDate';
import type { EpisodeRecord, TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { isInFuture } from '../dates';
import { uniqueBy } from '../values';
import { matchYoutubeURL } from '../urls';

type Title = Pick<TitleRecord, 'where_to_watch' | 'release_date' | 'episodes'> | null | undefined;
/** A service that the user has chosen. `provider` is its name. */
type ChosenService = { provider?: string };

const showingsOf = (title: Title): WhereToWatchEntry[] => title?.where_to_watch ?? [];
const lowerCase = (name?: string) => name?.toLowerCase() ?? '';

/** A service may show a title in HD and in SD. If both look the same to users, only one is listed. */
const visibleTextOf = (showing: WhereToWatchEntry): string => {
  const { provider, subscription_type, price, available_from } = showing;
  return [provider?.name, subscription_type, price, available_from, showingLink(showing)].join();
};

const activeShowingsWith =
  (field: 'name' | 'logo_url') =>
  (title: Title): WhereToWatchEntry[] =>
    uniqueBy(
      showingsOf(title).filter(({ provider }) => provider?.status && provider[field]),
      visibleTextOf,
    );

/** The showings of active services that have a name or, below, a logo. */
export const getProviders = activeShowingsWith('name');
export const getProvidersLogoUrl = activeShowingsWith('logo_url');

/** Whether the service is active. Some records don't say, and count as active. */
export const isServiceActive = ({ provider }: WhereToWatchEntry): boolean => !!(provider?.status ?? true);
export const getActiveShowings = (title: Title): WhereToWatchEntry[] =>
  showingsOf(title).filter(isServiceActive);

const timeOf = (date?: string) => parseDate(date)?.getTime() ?? 0;

/** Episodes of daily shows have no numbers. */
const orderOf = ({ season_number = 1, episode_number }: EpisodeRecord, place: number): number =>
  season_number * 10_000 + (episode_number ?? place);

/**
 * Whether any episode is out. If so, the release date may be that of the next season. An episode without a date isn't
 * out if an earlier one is still to come.
 */
function hasAiredEpisode(title: Title, now?: number): boolean {
  const episodes = title?.episodes ?? [];
  const isAwaited = ({ air_date }: EpisodeRecord) => isInFuture(air_date, now);
  return episodes.some((episode, place) => {
    if (episode.air_date) return !isAwaited(episode);
    const own = orderOf(episode, place);
    return !episodes.some((other, its) => isAwaited(other) && orderOf(other, its) < own);
  });
}

/** When the service starts showing the title, if that's in the future. Defaults to the title's own release date. */
export function getFutureStartDate(
  { available_from }: WhereToWatchEntry,
  title: Title,
  now?: number,
): string | undefined {
  const start = available_from || (hasAiredEpisode(title, now) ? undefined : title?.release_date);
  return isInFuture(start, now) ? start : undefined;
}

/** Whether no service shows the title yet. */
export const isUpcoming = (title: Title, now?: number): boolean =>
  showingsOf(title).every((showing) => getFutureStartDate(showing, title, now));

/** When an upcoming title comes out or, after a cinema release, when the first service shows it. */
export function getUpcomingReleaseDate(title: Title, now?: number): string | undefined {
  if (isInFuture(title?.release_date, now)) return title?.release_date;
  const starts = getActiveShowings(title).map((showing) => getFutureStartDate(showing, title, now));
  return starts.every(Boolean) ? starts.sort((one, other) => timeOf(one) - timeOf(other))[0] : undefined;
}

/** For lines with room for only one service. Some records don't say which services are active. */
export const firstServiceName = (title: Title): string | undefined =>
  (getProviders(title)[0] ?? showingsOf(title)[0])?.provider?.name;

/** The services of a title for analytics events, such as "ZEE5,SonyLIV". */
export const providerNames = (title: Title): string =>
  getProviders(title)
    .map(({ provider }) => provider?.name)
    .join(',');

/** Moves the showings of the user's own services to the front, in reverse order. */
export function sortProvidersByUserPreference(
  showings: readonly WhereToWatchEntry[],
  chosen: readonly ChosenService[],
): WhereToWatchEntry[] {
  const names = new Set(chosen.map(({ provider }) => provider && lowerCase(provider)));
  const isChosen = ({ provider }: WhereToWatchEntry) =>
    !!provider?.name && names.has(lowerCase(provider.name));
  return [...showings.filter(isChosen).reverse(), ...showings.filter((showing) => !isChosen(showing))];
}

export const showingLink = ({ movie_url, show_url }: WhereToWatchEntry): string =>
  movie_url || show_url || '';

/** Only considers the first showing. */
export const paidOrFree = (title: Title): 'paid' | 'free' =>
  showingsOf(title)[0]?.subscription_type === 'subscription' ? 'paid' : 'free';

/** The showings that are free and already available. */
export const freeShowings = (title: Title, now?: number): WhereToWatchEntry[] =>
  getActiveShowings(title).filter(
    (showing) => showing.subscription_type === 'free' && !getFutureStartDate(showing, title, now),
  );
export const isFree = (title: Title, now?: number): boolean => freeShowings(title, now).length > 0;

export const isFreeVideo = ({ provider, subscription_type }: WhereToWatchEntry): boolean =>
  provider?.name?.toLowerCase() === 'youtube' && subscription_type === 'free';

export const freeVideo = (title: Title): WhereToWatchEntry | undefined => showingsOf(title).find(isFreeVideo);
export const isFreeOnYouTube = (title: Title): boolean => !!freeVideo(title);

/**
 * The showings that plans can play now, in this app or in the partner's. Includes inactive services, which a user's
 * plan may still cover.
 */
export const partnerShowings = (title: Title, now?: number): WhereToWatchEntry[] =>
  showingsOf(title).filter((showing) => showing.partner_title_id && !getFutureStartDate(showing, title, now));
/** The first one from an active service. */
export const partnerShowing = (title: Title): WhereToWatchEntry | undefined =>
  partnerShowings(title).find(isServiceActive);

/** The free video that plays on the title's own page. Excludes playlists, and titles that a partner shows. */
export const findOnPageVideo = (title: Title): WhereToWatchEntry | undefined =>
  partnerShowing(title)
    ? undefined
    : getActiveShowings(title).find(
        (showing) =>
          isFreeVideo(showing) &&
          !getFutureStartDate(showing, title) &&
          matchYoutubeURL(showingLink(showing)),
      );
