import { corvidApi, type TitlePreferenceEntry } from '@/api/corvidApi';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { getPageEntries } from '@/api/httpRequest';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { waitForRestoredState } from '@/context-store/restoreAppState';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { fetchEntriesUntil, fetchFirstEntries } from '@/utils/pagedLists';
import { createListLookup } from '@/utils/title/titleIdentity';
import { isSignedIn, getSignedInUserId } from '../currentUser';
import { checkIf404IsTransient } from '../transient404';
import { saveUnsentTitles, getUnsentTitles } from './unsentTitles';

export type UserListName = 'watchlist' | 'liked' | 'hidden';

type UserList = {
  pageSize: number;
  /** Whether the app loads more titles as separate pages, instead of requesting the list with a higher limit. */
  isPaginated?: boolean;
  fetchEntries: typeof corvidApi.getLikes;
  getTitles(): TitleRecord[];
  storeTitles(data: TitleRecord[]): void;
};

export const getTitlesInList = (name: UserListName): TitleRecord[] => LISTS[name].getTitles();

const getCurrentUserData = () => getUserData(store.getState());

const LISTS: Record<UserListName, UserList> = {
  watchlist: {
    pageSize: 10,
    isPaginated: true,
    fetchEntries: corvidApi.getWatchlists,
    getTitles: () => contextStore.getState().watchlist.data,
    storeTitles: (data) => actionDispatch('FETCH_WATCHLIST_SUCCESS', { data }),
  },
  liked: {
    pageSize: 40,
    fetchEntries: corvidApi.getLikes,
    getTitles: () => getCurrentUserData().likedMoviesOrShows,
    storeTitles: (data) => dispatchBoth('FETCH_USER_LIKES_SUCCESS', { data }),
  },
  hidden: {
    pageSize: 40,
    fetchEntries: corvidApi.getHides,
    getTitles: () => getCurrentUserData().hiddenMoviesOrShows,
    storeTitles: (data) => dispatchBoth('FETCH_USER_HIDDENS_SUCCESS', { data }),
  },
};

/** Returns the titles of a response. Skips entries in which a title is `null`, because it has left the catalogue. */
export const toTitles = (entries: readonly TitlePreferenceEntry[]): TitleRecord[] =>
  entries
    .filter((entry) => ![entry.show_pref, entry.movie_pref, entry.sport_pref].includes(null))
    .map(({ show_pref, movie_pref, sport_pref }) => ({ ...show_pref, ...movie_pref, ...sport_pref }));

export function withoutTitles(
  titles: readonly TitleRecord[],
  excludedTitles: readonly TitleRecord[],
): TitleRecord[] {
  const isExcluded = createListLookup(excludedTitles);
  return titles.filter((title) => !isExcluded(title));
}

export type ListLoadResult = {
  hasFailed?: boolean;
  /** The server's message for an empty list. */
  message?: string;
  hasMore?: boolean;
};

type LoadOptions = {
  shouldLoadMore?: boolean;
  /**
   * The running reload of For You, if any. Resolves to false if the new feed isn't shown. The list then stays as it is,
   * because hiding titles would shift the feed that the user is reading.
   */
  feedReload?: Promise<boolean>;
};

/**
 * Refreshes a signed-in user's list or, with `shouldLoadMore`, loads more of its titles.
 *
 * - A refresh loads pages until it has found all current titles, so that none of them loses its flag, such as `liked`,
 *   elsewhere in the app.
 * - With `shouldLoadMore`, it requests pages until there are new titles, because a page may only repeat titles that are
 *   already in the list.
 * - If a request fails, the list stays as it is. Either way, it keeps titles that haven't reached the server yet.
 */
export async function loadUserList(name: UserListName, options: LoadOptions = {}): Promise<ListLoadResult> {
  const { shouldLoadMore = false, feedReload } = options;
  const { pageSize, isPaginated, fetchEntries, getTitles, storeTitles } = LISTS[name];
  const userId = getSignedInUserId();
  const currentTitles = getTitles();
  const shouldAppend = shouldLoadMore && isPaginated;
  const getUnsentTitlesNotIn = (received: readonly TitleRecord[]) =>
    withoutTitles(getUnsentTitles()[name] ?? [], received);
  const mergeTitles = (received: readonly TitleRecord[]) =>
    shouldAppend
      ? [...currentTitles, ...withoutTitles(received, currentTitles)]
      : [...getUnsentTitlesNotIn(received), ...received];
  const isEnough = (received: readonly TitleRecord[]) =>
    shouldLoadMore
      ? mergeTitles(received).length > currentTitles.length
      : withoutTitles(currentTitles, mergeTitles(received)).length === 0;

  const checkIfStillNeeded = async () => (await (feedReload ?? true)) && getSignedInUserId() === userId;
  const fetchPage = async ({ limit, page }: { limit: number; page?: number }) => {
    const { data: response } = await fetchEntries({ limit, page });
    if (!(await checkIfStillNeeded()) || getTitles() !== currentTitles) return { entries: [], nextPage: 0 };
    if (!response) return undefined;
    // If the list is really empty, the response has an `error_message` header, with a message for the user. Without it,
    // "not found" may be temporary.
    const mayBeTransientFailure =
      (page ?? 1) === 1 && currentTitles.length > 0 && !response.headers.error_message;
    if (
      mayBeTransientFailure &&
      (response.status === AMBIGUOUS_REFUSAL || checkIf404IsTransient(name, response.status))
    )
      return undefined;
    const { nextPage = 0, lastPage } = response.data;
    const result = getPageEntries(response.data.result, page);
    const isFull = result && result.length >= limit;
    return result && { entries: toTitles(result), nextPage, lastPage, isFull, response };
  };
  const pageCount = Math.ceil(currentTitles.length / pageSize) + (shouldLoadMore ? 1 : 0);
  // Don't just continue after the last page: if titles have left the list, later ones may be on earlier pages now.
  const firstNewPage = Math.floor(currentTitles.length / pageSize) + 1;
  const fetchedList = shouldAppend
    ? await fetchEntriesUntil(isEnough, firstNewPage, (page) => fetchPage({ limit: pageSize, page }))
    : await fetchFirstEntries(pageSize * Math.max(1, pageCount), fetchPage, isEnough);
  if (!(await checkIfStillNeeded())) return { hasFailed: true };
  // The user has changed the list during the request, so the response may be stale.
  if (getTitles() !== currentTitles) return loadUserList(name, options);
  if (!fetchedList?.response) return { hasFailed: true };
  const { entries, nextPage, response } = fetchedList;

  // Titles that the server already has needn't be sent.
  if (getUnsentTitles()[name])
    void saveUnsentTitles({ ...getUnsentTitles(), [name]: getUnsentTitlesNotIn(entries) });
  storeTitles(mergeTitles(entries));
  actionDispatch('MARK_TITLES');
  return { message: response.headers.error_message, hasMore: nextPage > 0 };
}

/** Updates all lists with changes from the user's other devices. For `feedReload`, see `LoadOptions`. */
export async function refreshUserLists(feedReload?: Promise<boolean>): Promise<void> {
  await waitForRestoredState();
  const names = Object.keys(LISTS) as UserListName[];
  if (isSignedIn()) await Promise.all(names.map((name) => loadUserList(name, { feedReload })));
}

export async function loadWholeList(name: UserListName): Promise<boolean> {
  let loaded = await loadUserList(name);
  while (loaded.hasMore) loaded = await loadUserList(name, { shouldLoadMore: true });
  return !loaded.hasFailed;
}
