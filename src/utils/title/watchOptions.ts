import { parseDate } from '@/constants/parseDate';
import type { EpisodeRecord, TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { isInFuture } from '../dates';
import { uniqueBy } from '../values';
import { matchYoutubeURL } from '../urls';

type Title = Pick<TitleRecord, 'where_to_watch' | 'release_date' | 'episodes'> | null | undefined;
/** A service chosen by the user. `provider` is its name. */
type ChosenService = { provider?: string };

const getWatchOptions = (title: Title): WhereToWatchEntry[] => title?.where_to_watch ?? [];
const toLowerCase = (name?: string) => name?.toLowerCase() ?? '';

/** A service may have a title in HD and in SD. If users wouldn't notice a difference, only one of them is listed. */
const getDedupeKey = (watchOption: WhereToWatchEntry): string => {
  const { provider, subscription_type, price, available_from } = watchOption;
  return [provider?.name, subscription_type, price, available_from, getWatchOptionLink(watchOption)].join();
};

const getProvidersWith =
  (field: 'name' | 'logo_url') =>
  (title: Title): WhereToWatchEntry[] =>
    uniqueBy(
      getWatchOptions(title).filter(({ provider }) => provider?.status && provider[field]),
      getDedupeKey,
    );

/** Returns the watch options of services that are marked as active and have a name. */
export const getProviders = getProvidersWith('name');
/** Returns the watch options of services that are marked as active and have a logo. */
export const getProvidersLogoUrl = getProvidersWith('logo_url');

/** Whether the service is active. Unlike `getProviders`, treats services without a status as active. */
export const hasActiveService = ({ provider }: WhereToWatchEntry): boolean => !!(provider?.status ?? true);
export const getActiveWatchOptions = (title: Title): WhereToWatchEntry[] =>
  getWatchOptions(title).filter(hasActiveService);

const getTime = (date?: string) => parseDate(date)?.getTime() ?? 0;

/** Episodes of daily shows have no numbers, so their position in the list counts. */
const getEpisodeOrder = ({ season_number = 1, episode_number }: EpisodeRecord, index: number): number =>
  season_number * 10_000 + (episode_number ?? index);

/**
 * Whether any episode has been released. If so, the title's release date may be that of the next season. An episode
 * without a date is treated as released, unless an earlier one is still to come.
 */
function hasReleasedEpisode(title: Title, now?: number): boolean {
  const episodes = title?.episodes ?? [];
  const isUnreleased = ({ air_date }: EpisodeRecord) => isInFuture(air_date, now);
  return episodes.some((episode, index) => {
    if (episode.air_date) return !isUnreleased(episode);
    const order = getEpisodeOrder(episode, index);
    return !episodes.some(
      (other, otherIndex) => isUnreleased(other) && getEpisodeOrder(other, otherIndex) < order,
    );
  });
}

/**
 * Returns the date when the title comes to the service, or undefined if it's already there. If the service has no date,
 * the title's release date counts, unless an episode is already out.
 */
export function getFutureStartDate(
  { available_from }: WhereToWatchEntry,
  title: Title,
  now?: number,
): string | undefined {
  const start = available_from || (hasReleasedEpisode(title, now) ? undefined : title?.release_date);
  return isInFuture(start, now) ? start : undefined;
}

/** Whether no service has the title yet. Also true if the title has no watch options. */
export const isUpcoming = (title: Title, now?: number): boolean =>
  getWatchOptions(title).every((watchOption) => getFutureStartDate(watchOption, title, now));

/**
 * The release date of an upcoming title. If that date has passed, for example after a cinema release, returns the date
 * when the title comes to its first service.
 */
export function getUpcomingReleaseDate(title: Title, now?: number): string | undefined {
  if (isInFuture(title?.release_date, now)) return title?.release_date;
  const starts = getActiveWatchOptions(title).map((watchOption) =>
    getFutureStartDate(watchOption, title, now),
  );
  return starts.every(Boolean) ? starts.sort((a, b) => getTime(a) - getTime(b))[0] : undefined;
}

/** Falls back to the first watch option, because some services have no status. */
export const getFirstServiceName = (title: Title): string | undefined =>
  (getProviders(title)[0] ?? getWatchOptions(title)[0])?.provider?.name;

/** The services of a title for analytics events, such as "ZEE5,SonyLIV". */
export const joinServiceNames = (title: Title): string =>
  getProviders(title)
    .map(({ provider }) => provider?.name)
    .join(',');

/** Returns the watch options of the user's chosen services in reverse order, followed by all others. */
export function sortProvidersByUserPreference(
  watchOptions: readonly WhereToWatchEntry[],
  chosenServices: readonly ChosenService[],
): WhereToWatchEntry[] {
  const names = new Set(chosenServices.map(({ provider }) => provider && toLowerCase(provider)));
  const isChosen = ({ provider }: WhereToWatchEntry) =>
    !!provider?.name && names.has(toLowerCase(provider.name));
  return [
    ...watchOptions.filter(isChosen).reverse(),
    ...watchOptions.filter((watchOption) => !isChosen(watchOption)),
  ];
}

export const getWatchOptionLink = ({ movie_url, show_url }: WhereToWatchEntry): string =>
  movie_url || show_url || '';

/** For analytics: "paid" if the first watch option is part of a subscription, otherwise "free", even for a rental. */
export const getPriceType = (title: Title): 'paid' | 'free' =>
  getWatchOptions(title)[0]?.subscription_type === 'subscription' ? 'paid' : 'free';

/** The watch options that are free and already available, from active services. */
export const getFreeWatchOptions = (title: Title, now?: number): WhereToWatchEntry[] =>
  getActiveWatchOptions(title).filter(
    (watchOption) => watchOption.subscription_type === 'free' && !getFutureStartDate(watchOption, title, now),
  );
export const isFreeToWatch = (title: Title, now?: number): boolean =>
  getFreeWatchOptions(title, now).length > 0;

export const isFreeYouTubeOption = ({ provider, subscription_type }: WhereToWatchEntry): boolean =>
  provider?.name?.toLowerCase() === 'youtube' && subscription_type === 'free';

export const findFreeYouTubeOption = (title: Title): WhereToWatchEntry | undefined =>
  getWatchOptions(title).find(isFreeYouTubeOption);
export const isFreeOnYouTube = (title: Title): boolean => !!findFreeYouTubeOption(title);

/**
 * The watch options that a plan can cover and that are already available. Includes inactive services, which a user's
 * plan may still cover.
 */
export const getPartnerWatchOptions = (title: Title, now?: number): WhereToWatchEntry[] =>
  getWatchOptions(title).filter(
    (watchOption) => watchOption.partner_title_id && !getFutureStartDate(watchOption, title, now),
  );
export const findActivePartnerOption = (title: Title): WhereToWatchEntry | undefined =>
  getPartnerWatchOptions(title).find(hasActiveService);

/**
 * The watch option with the free video that plays on the title's own page. Excludes playlists, and titles that are also
 * available from a partner.
 */
export const findEmbeddedVideoOption = (title: Title): WhereToWatchEntry | undefined =>
  findActivePartnerOption(title)
    ? undefined
    : getActiveWatchOptions(title).find(
        (watchOption) =>
          isFreeYouTubeOption(watchOption) &&
          !getFutureStartDate(watchOption, title) &&
          matchYoutubeURL(getWatchOptionLink(watchOption)),
      );
