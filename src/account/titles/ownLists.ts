import { corvidApi, type TitlePreferenceEntry } from '@/api/corvidApi';
import { PLAIN_NO } from '@/api/meantStatus';
import { listOnPage } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { appStateRestored } from '@/context-store/restoreAppState';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { entriesUntil, firstEntries } from '@/utils/growingLists';
import { isAmong } from '@/utils/title/titleIdentity';
import { isSignedIn, signedInUserId } from '../currentUser';
import { isPassing404 } from '../passing404';
import { keepUnsent, unsentTitles } from './unsentTitles';

export type OwnListName = 'watchlist' | 'liked' | 'hidden';

type OwnList = {
  pageSize: number;
  /** Further titles come as a page of their own; otherwise one asks for a longer list. */
  hasPages?: boolean;
  ask: typeof corvidApi.getLikes;
  titles(): TitleRecord[];
  keep(data: TitleRecord[]): void;
};

export const ownTitles = (name: OwnListName): TitleRecord[] => LISTS[name].titles();

const ofUser = () => getUserData(store.getState());

const LISTS: Record<OwnListName, OwnList> = {
  watchlist: {
    pageSize: 10,
    hasPages: true,
    ask: corvidApi.getWatchlists,
    titles: () => contextStore.getState().watchlist.data,
    keep: (data) => actionDispatch('FETCH_WATCHLIST_SUCCESS', { data }),
  },
  liked: {
    pageSize: 40,
    ask: corvidApi.getLikes,
    titles: () => ofUser().likedMoviesOrShows,
    keep: (data) => dispatchBoth('FETCH_USER_LIKES_SUCCESS', { data }),
  },
  hidden: {
    pageSize: 40,
    ask: corvidApi.getHides,
    titles: () => ofUser().hiddenMoviesOrShows,
    keep: (data) => dispatchBoth('FETCH_USER_HIDDENS_SUCCESS', { data }),
  },
};

/** The titles of an answer. An entry that knows one of its titles to be gone stands for none. */
export const titlesOfEntries = (entries: readonly TitlePreferenceEntry[]): TitleRecord[] =>
  entries
    .filter((entry) => ![entry.show_pref, entry.movie_pref, entry.sport_pref].includes(null))
    .map(({ show_pref, movie_pref, sport_pref }) => ({ ...show_pref, ...movie_pref, ...sport_pref }));

/** The titles that the other list does not have. */
export function without(titles: readonly TitleRecord[], others: readonly TitleRecord[]): TitleRecord[] {
  const isThere = isAmong(others);
  return titles.filter((title) => !isThere(title));
}

/** What a page of the person's titles says when it is empty, and whether the server has more of them. */
export type LoadedList = { hasFailed?: boolean; message?: string; hasMore?: boolean };

/**
 * Brings a list of a signed-in person up to date, or adds `more` to it. It asks until all titles are here that the device
 * knows, so that none loses its mark elsewhere in the app; or until there are others, since whole pages can hold titles
 * that are known or gone. When a request fails, the list stays as it is. Titles that are still on their way to the server
 * stay in any case. `mayCome` settles when the list may be shown, or that it may not.
 */
export async function loadOwnList(
  name: OwnListName,
  more = false,
  mayCome: Promise<boolean> | true = true,
): Promise<LoadedList> {
  const { pageSize, hasPages, ask, titles, keep } = LISTS[name];
  const userId = signedInUserId();
  const known = titles();
  const isNextPage = more && hasPages;
  const unsentOf = (arrived: readonly TitleRecord[]) => without(unsentTitles()[name] ?? [], arrived);
  const listWith = (arrived: readonly TitleRecord[]) =>
    isNextPage ? [...known, ...without(arrived, known)] : [...unsentOf(arrived), ...arrived];
  const isEnough = (arrived: readonly TitleRecord[]) =>
    more ? listWith(arrived).length > known.length : without(known, listWith(arrived)).length === 0;

  const isStillHere = async () => (await mayCome) && signedInUserId() === userId;
  const askFor = async ({ limit, page }: { limit: number; page?: number }) => {
    const { data: answer } = await ask({ limit, page });
    // Nobody needs the rest.
    if (!(await isStillHere()) || titles() !== known) return { entries: [], nextPage: 0 };
    if (!answer) return undefined;
    // A list that is empty says so in its headers.
    const isDoubtful = (page ?? 1) === 1 && known.length > 0 && !answer.headers.error_message;
    if (isDoubtful && (answer.status === PLAIN_NO || isPassing404(name, answer.status))) return undefined;
    const { nextPage = 0, lastPage } = answer.data;
    const result = listOnPage(answer.data.result, page);
    const isFull = result && result.length >= limit;
    return result && { entries: titlesOfEntries(result), nextPage, lastPage, isFull, answer };
  };
  const pages = Math.ceil(known.length / pageSize) + (more ? 1 : 0);
  // Titles that have left the list since have moved the later ones up, perhaps to a page that was here already.
  const firstNew = Math.floor(known.length / pageSize) + 1;
  const list = isNextPage
    ? await entriesUntil(isEnough, firstNew, (page) => askFor({ limit: pageSize, page }))
    : await firstEntries(pageSize * Math.max(1, pages), askFor, isEnough);
  if (!(await isStillHere())) return { hasFailed: true };
  // The answer may be older than what the person has done in the meantime.
  if (titles() !== known) return loadOwnList(name, more, mayCome);
  if (!list?.answer) return { hasFailed: true };
  const { entries, nextPage, answer } = list;

  // What the server has need not go there any more.
  if (unsentTitles()[name]) void keepUnsent({ ...unsentTitles(), [name]: unsentOf(entries) });
  keep(listWith(entries));
  actionDispatch('MARK_TITLES');
  // With an empty list, the server can send a text for the person.
  return { message: answer.headers.error_message, hasMore: nextPage > 0 };
}

/**
 * Brings what another device has saved, liked or hidden meanwhile, or has taken back, as soon as it may be seen. A guest has
 * no other device.
 */
export async function refreshOwnLists(mayCome?: Promise<boolean>): Promise<void> {
  await appStateRestored();
  const names = Object.keys(LISTS) as OwnListName[];
  if (isSignedIn()) await Promise.all(names.map((name) => loadOwnList(name, false, mayCome)));
}

/** Brings a list with all its titles. Answers whether that has worked. */
export async function loadWholeList(name: OwnListName): Promise<boolean> {
  let loaded = await loadOwnList(name);
  while (loaded.hasMore) loaded = await loadOwnList(name, true);
  return !loaded.hasFailed;
}
