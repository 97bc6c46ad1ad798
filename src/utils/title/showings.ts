import { readDate } from '@/constants/readDate';
import type { EpisodeRecord, TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { isAhead } from '../dates';
import { firstOfEach } from '../values';
import { matchYoutubeURL } from '../webAddress';

type Title = Pick<TitleRecord, 'where_to_watch' | 'release_date' | 'episodes'> | null | undefined;
/** A service that the person has chosen; its name is in `provider`. */
type ChosenService = { provider?: string };

const showingsOf = (title: Title): WhereToWatchEntry[] => title?.where_to_watch ?? [];
const lowerCase = (name?: string) => name?.toLowerCase() ?? '';

/** A service can show a title in HD and in SD. Where the two read the same, one is enough. */
const wordsOf = (showing: WhereToWatchEntry): string => {
  const { provider, subscription_type, price, available_from } = showing;
  return [provider?.name, subscription_type, price, available_from, showingLink(showing)].join();
};

const activeShowingsWith =
  (field: 'name' | 'logo_url') =>
  (title: Title): WhereToWatchEntry[] =>
    firstOfEach(
      showingsOf(title).filter(({ provider }) => provider?.status && provider[field]),
      wordsOf,
    );

/** The showings of services that are active, and that can be named or shown by their logo. */
export const getProviders = activeShowingsWith('name');
export const getProvidersLogoUrl = activeShowingsWith('logo_url');

/** Whether the service has not closed, and is still sold. Some records do not tell. */
export const isOpen = ({ provider }: WhereToWatchEntry): boolean => !!(provider?.status ?? true);
export const openShowings = (title: Title): WhereToWatchEntry[] => showingsOf(title).filter(isOpen);

const timeOf = (date?: string) => readDate(date)?.getTime() ?? 0;

/** Daily shows number none of their episodes. */
const orderOf = ({ season_number = 1, episode_number }: EpisodeRecord, place: number): number =>
  season_number * 10_000 + (episode_number ?? place);

/**
 * A series that runs can have the date of its next season. Of one that is still to come, the first episode alone may have
 * a date: those behind it are not out either.
 */
function isRunning(title: Title, now?: number): boolean {
  const episodes = title?.episodes ?? [];
  const isAwaited = ({ air_date }: EpisodeRecord) => isAhead(air_date, now);
  return episodes.some((episode, place) => {
    if (episode.air_date) return !isAwaited(episode);
    const own = orderOf(episode, place);
    return !episodes.some((other, its) => isAwaited(other) && orderOf(other, its) < own);
  });
}

/** From when on the service shows the title, if that is still to come. Without a date of its own, it goes by the title's. */
export function showsFrom(
  { available_from }: WhereToWatchEntry,
  title: Title,
  now?: number,
): string | undefined {
  const start = available_from || (isRunning(title, now) ? undefined : title?.release_date);
  return isAhead(start, now) ? start : undefined;
}

/** Whether no service shows the title yet. */
export const isStillToCome = (title: Title, now?: number): boolean =>
  showingsOf(title).every((showing) => showsFrom(showing, title, now));

/** When a title comes out that is still to come or, for one from the cinemas, when the first service shows it. */
export function comesOutOn(title: Title, now?: number): string | undefined {
  if (isAhead(title?.release_date, now)) return title?.release_date;
  const starts = openShowings(title).map((showing) => showsFrom(showing, title, now));
  return starts.every(Boolean) ? starts.sort((one, other) => timeOf(one) - timeOf(other))[0] : undefined;
}

/** The one service that a line of facts has room for. Some records do not tell which are active. */
export const firstServiceName = (title: Title): string | undefined =>
  (getProviders(title)[0] ?? showingsOf(title)[0])?.provider?.name;

/** "ZEE5,SonyLIV", as events name the services of a title. */
export const providerNames = (title: Title): string =>
  getProviders(title)
    .map(({ provider }) => provider?.name)
    .join(',');

/** Puts the showings of the person's own services first, the last of them at the very front. */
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

/** Goes by the first showing. */
export const paidOrFree = (title: Title): 'paid' | 'free' =>
  showingsOf(title)[0]?.subscription_type === 'subscription' ? 'paid' : 'free';

/** Who shows the title now and asks for nothing. */
export const freeShowings = (title: Title, now?: number): WhereToWatchEntry[] =>
  openShowings(title).filter(
    (showing) => showing.subscription_type === 'free' && !showsFrom(showing, title, now),
  );
export const isFree = (title: Title, now?: number): boolean => freeShowings(title, now).length > 0;

export const isFreeVideo = ({ provider, subscription_type }: WhereToWatchEntry): boolean =>
  provider?.name?.toLowerCase() === 'youtube' && subscription_type === 'free';

export const freeVideo = (title: Title): WhereToWatchEntry | undefined => showingsOf(title).find(isFreeVideo);
export const isFreeOnYouTube = (title: Title): boolean => !!freeVideo(title);

/**
 * The showings that plans play now, inside the app or in that of the partner. Somebody's plan can have a service that is no
 * longer sold.
 */
export const partnerShowings = (title: Title, now?: number): WhereToWatchEntry[] =>
  showingsOf(title).filter((showing) => showing.partner_title_id && !showsFrom(showing, title, now));
/** The first one that is for everybody. */
export const partnerShowing = (title: Title): WhereToWatchEntry | undefined =>
  partnerShowings(title).find(isOpen);

/** The free video that the title's own page plays now: neither beside a partner's, nor one that is a playlist. */
export const showingOnPage = (title: Title): WhereToWatchEntry | undefined =>
  partnerShowing(title)
    ? undefined
    : openShowings(title).find(
        (showing) =>
          isFreeVideo(showing) && !showsFrom(showing, title) && matchYoutubeURL(showingLink(showing)),
      );
