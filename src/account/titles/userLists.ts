import { corvidApi, type TitlePreferenceEntry } from '@/api/corvidApi';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { getPageEntries } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { waitForAppState } from '@/context-store/restoreAppState';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { fetchEntriesUntil, fetchFirstEntries } from '@/utils/pagedLists';
import { createTitleLookup } from '@/utils/title/titleIdentity';
import { isSignedIn, signedInUserId } from '../currentUser';
import { isTransient404 } from '../transient404';
import { keepUnsent, unsentTitles } from './unsentTitles';

export type UserListName = 'watchlist' | 'liked' | 'hidden';

type UserList = {
  pageSize: number;
  /** Further titles come as separate pages. Otherwise, the list is requested again with a higher limit. */
  hasPages?: boolean;
  ask: typeof corvidApi.getLikes;
  titles(): TitleRecord[];
  keep(data: TitleRecord[]): void;
};

export const titlesInList = (name: UserListName): TitleRecord[] => LISTS[name].titles();

const userData = () => getUserData(store.getState());

const LISTS: Record<UserListName, UserList> = {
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
    titles: () => userData().likedMoviesOrShows,
    keep: (data) => dispatchBoth('FETCH_USER_LIKES_SUCCESS', { data }),
  },
  hidden: {
    pageSize: 40,
    ask: corvidApi.getHides,
    titles: () => userData().hiddenMoviesOrShows,
    keep: (data) => dispatchBoth('FETCH_USER_HIDDENS_SUCCESS', { data }),
  },
};

/** Returns the titles of an answer. Skips entries with a `null`, which stands for a title that is gone. */
export const titlesOfEntries = (entries: readonly TitlePreferenceEntry[]): TitleRecord[] =>
  entries
    .filter((entry) => ![entry.show_pref, entry.movie_pref, entry.sport_pref].includes(null))
    .map(({ show_pref, movie_pref, sport_pref }) => ({ ...show_pref, ...movie_pref, ...sport_pref }));

/** Returns the titles that the other list doesn't have. */
export function without(titles: readonly TitleRecord[], others: readonly TitleRecord[]): TitleRecord[] {
  const isThere = createTitleLookup(others);
  return titles.filter((title) => !isThere(title));
}

/** The server's message for an empty list, and whether it has more titles. */
export type LoadedList = { hasFailed?: boolean; message?: string; hasMore?: boolean };

/**
 * Refreshes a signed-in user's list, or adds `more` titles to it. A refresh loads until all known titles are found, so
 * that none loses its mark elsewhere in the app. Adding loads until there are new titles, because whole pages may be
 * known or gone. If a request fails, the list stays as it is. Titles that haven't reached the server yet stay in any
 * case. `mayCome` resolves when the list may be shown, or with false if it may not.
 */
export async function loadUserList(
  name: UserListName,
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
    // The answer won't be used.
    if (!(await isStillHere()) || titles() !== known) return { entries: [], nextPage: 0 };
    if (!answer) return undefined;
    // For an empty list, the server sends an `error_message` header.
    const isDoubtful = (page ?? 1) === 1 && known.length > 0 && !answer.headers.error_message;
    if (isDoubtful && (answer.status === AMBIGUOUS_REFUSAL || isTransient404(name, answer.status)))
      return undefined;
    const { nextPage = 0, lastPage } = answer.data;
    const result = getPageEntries(answer.data.result, page);
    const isFull = result && result.length >= limit;
    return result && { entries: titlesOfEntries(result), nextPage, lastPage, isFull, answer };
  };
  const pages = Math.ceil(known.length / pageSize) + (more ? 1 : 0);
  // If titles have left the list, later ones have moved up, perhaps to a page that was already loaded.
  const firstNew = Math.floor(known.length / pageSize) + 1;
  const list = isNextPage
    ? await fetchEntriesUntil(isEnough, firstNew, (page) => askFor({ limit: pageSize, page }))
    : await fetchFirstEntries(pageSize * Math.max(1, pages), askFor, isEnough);
  if (!(await isStillHere())) return { hasFailed: true };
  // The user has changed the list in the meantime, so the answer may be stale.
  if (titles() !== known) return loadUserList(name, more, mayCome);
  if (!list?.answer) return { hasFailed: true };
  const { entries, nextPage, answer } = list;

  // Titles that the server has needn't be sent.
  if (unsentTitles()[name]) void keepUnsent({ ...unsentTitles(), [name]: unsentOf(entries) });
  keep(listWith(entries));
  actionDispatch('MARK_TITLES');
  // For an empty list, the server may send a message for the user.
  return { message: answer.headers.error_message, hasMore: nextPage > 0 };
}

/**
 * Loads what other devices have added to the lists or removed from them, and shows it when `mayCome` resolves. Guests
 * have no other devices.
 */
export async function refreshUserLists(mayCome?: Promise<boolean>): Promise<void> {
  await waitForAppState();
  const names = Object.keys(LISTS) as UserListName[];
  if (isSignedIn()) await Promise.all(names.map((name) => loadUserList(name, false, mayCome)));
}

/** Loads all titles of a list. Returns whether that worked. */
export async function loadWholeList(name: UserListName): Promise<boolean> {
  let loaded = await loadUserList(name);
  while (loaded.hasMore) loaded = await loadUserList(name, true);
  return !loaded.hasFailed;
}
