import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { isNotFound, refusalStatus } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { showErrorMessage, SOMETHING_WENT_WRONG } from '@/utils/flashMessages';
import { titleId } from '@/utils/title/titleFacts';
import { isSignedIn } from '../currentUser';
import { unlessUserChanged } from '../userRequests';
import { preferenceBody, type PreferenceList } from '../preferences/preferenceBody';
import type { UserListName } from './userLists';
import { removeUnsent } from './unsentTitles';

// The user's reactions to titles. A guest's stay on the device; the server stores everyone else's likes and lists.

/**
 * How to put a title on each of the user's lists and take it off: the requests, the store events and the marks on the
 * record.
 */
const LISTS = {
  watchlist: {
    add: corvidApi.addWatchlist,
    remove: corvidApi.deleteWatchlist,
    on: ['ADD_TO_WATCHLIST', { addedToWatchList: true }],
    off: ['REMOVE_FROM_WATCHLIST', { addedToWatchList: false }],
  },
  liked: {
    add: corvidApi.addLike,
    remove: corvidApi.deleteLike,
    on: ['LIKE_MOVIE', { liked: true, disliked: false }],
    off: ['REMOVE_LIKE', { liked: false, disliked: false }],
  },
  hidden: {
    add: corvidApi.addHide,
    remove: corvidApi.deleteHide,
    on: ['HIDE_MOVIE', { hidden: true }],
    off: ['UNHIDE_MOVIE', { hidden: false }],
  },
} as const;

type Marks = Pick<TitleRecord, 'liked' | 'disliked' | 'addedToWatchList' | 'hidden'>;

/** Marks the record that was tapped. The stores only mark the titles in their lists, which it may have left by now. */
export const mark = (title: TitleRecord, marks: Marks): TitleRecord => Object.assign(title, marks);

/** Changes the list on this phone only. */
export function setLocally(title: TitleRecord, place: 'on' | 'off', list: UserListName): void {
  const [event, marks] = LISTS[list][place];
  dispatchBoth(event, mark(title, marks));
}

/** Asks the server to add the title to a list. `keys` selects the ID keys for the page's titles. */
export const askToAdd = (list: UserListName, title: TitleRecord, keys: PreferenceList = list) =>
  LISTS[list].add(preferenceBody(keys, title));

// For signed-in users, a list changes once the server has agreed.

export async function addTo(list: UserListName, title: TitleRecord, keys?: PreferenceList): Promise<void> {
  if (!isSignedIn() || (await addOnServer(list, title, keys))) setLocally(title, 'on', list);
}

export async function removeFrom(list: UserListName, title: TitleRecord): Promise<void> {
  if (!isSignedIn() || isRemoved(await deleteFrom(list, title))) setLocally(title, 'off', list);
}

const waiting = new Set<string | undefined>();

/** Whether a request about the title is in flight. Another tap would send the same one again. */
export const isWaitingForServer = (title: TitleRecord): boolean => waiting.has(titleId(title));

async function askOnce(title: TitleRecord, ask: () => Promise<void>): Promise<void> {
  if (isWaitingForServer(title)) return;
  waiting.add(titleId(title));
  await ask();
  waiting.delete(titleId(title));
}

export const toggleLike = (title: TitleRecord, keys?: PreferenceList) =>
  askOnce(title, () => (title.liked ? removeFrom('liked', title) : addTo('liked', title, keys)));

export const toggleDislike = (title: TitleRecord) =>
  askOnce(title, async () => {
    if (title.disliked) {
      mark(title, { disliked: false });
      dispatchBoth('REMOVE_DISLIKE_MOVIE', title);
    } else if (!isSignedIn() || (await clearLikeAndWatchlist(title))) {
      mark(title, { liked: false, addedToWatchList: false, disliked: true });
      dispatchBoth('REMOVE_FROM_WATCHLIST', title);
      dispatchBoth('DISLIKE_MOVIE', title);
    }
  });

/**
 * The server doesn't store dislikes, so this removes the title's like and its place on the watchlist there. If only one
 * of them goes, the other stays on this phone too.
 */
async function clearLikeAndWatchlist(title: TitleRecord): Promise<boolean> {
  const [isUnliked, isOffWatchlist] = await Promise.all([
    removeFromServerList('liked', title, title.liked),
    removeFromServerList('watchlist', title, title.addedToWatchList),
  ]);
  if (isUnliked) setLocally(title, 'off', 'liked');
  if (isOffWatchlist) setLocally(title, 'off', 'watchlist');
  return isUnliked && isOffWatchlist;
}

/**
 * Removes the title from a list on the server. If it wasn't on the list, a failure doesn't matter, so that users can
 * dislike titles even during an outage.
 */
async function removeFromServerList(
  list: UserListName,
  title: TitleRecord,
  isOnList = false,
): Promise<boolean> {
  const answer = await deleteFrom(list, title);
  return isOnList ? isRemoved(answer) : !!answer;
}

/** Removes a disliked title from the server's lists. If that fails, it comes back when they reload. */
export const clearDisliked = (title: TitleRecord): Promise<unknown> =>
  Promise.all([
    deleteFrom('liked', title).then(
      (answer) => answer && isGone(answer) && dispatchBoth('REMOVE_LIKE', title),
    ),
    // The dislike takes it off the list on this phone, whatever the server says.
    deleteFrom('watchlist', title).then((answer) => answer && dispatchBoth('REMOVE_FROM_WATCHLIST', title)),
  ]);

/** Adds the title on the server and returns whether it should stay. A dislike in the meantime takes it off again. */
async function addOnServer(list: UserListName, title: TitleRecord, keys?: PreferenceList): Promise<boolean> {
  const wasDisliked = title.disliked;
  const answer = await unlessUserChanged(askToAdd(list, title, keys));
  if (list === 'watchlist') analyticsTracker.trackAppsFlyerEvents('added_to_watchlist');
  if (!isAdded(answer)) return false;
  if (list === 'hidden' || wasDisliked || !title.disliked) return true;
  await deleteFrom(list, title);
  return false;
}

/** Asks the server to remove the title from a list. */
async function deleteFrom(list: UserListName, title: TitleRecord) {
  const answer = await unlessUserChanged(
    LISTS[list].remove(titleId(title) ?? '', { contentType: title.content_type }),
  );
  // The title may not have been sent yet. It must not be sent after this.
  if (answer && isGone(answer)) await removeUnsent(list, title);
  return answer;
}

/** Whether the title is on the server's list. Another device may have added it already. */
const isThere = ({ data, syserror }: ApiResult<unknown>): boolean =>
  !!data || refusalStatus(syserror) === 409;

/** Whether the title is off the server's list. Another device may have removed it already. */
const isGone = ({ data, syserror }: ApiResult<unknown>): boolean => !!data || isNotFound(syserror);

// If the server fails, the user learns why nothing changes. After a sign-out, no message appears.

const checkOrShowError =
  (isAsWished: (answer: ApiResult<unknown>) => boolean) => (answer?: ApiResult<unknown>) => {
    if (!answer) return false;
    if (!isAsWished(answer)) showErrorMessage(SOMETHING_WENT_WRONG);
    return isAsWished(answer);
  };
const isAdded = checkOrShowError(isThere);
const isRemoved = checkOrShowError(isGone);
