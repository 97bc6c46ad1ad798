import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { isNotFound, getErrorStatus } from '@/api/httpRequest';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { showErrorMessage, SOMETHING_WENT_WRONG } from '@/utils/flashMessages';
import { getTitleId } from '@/utils/title/titleFacts';
import { isSignedIn } from '../currentUser';
import { unlessUserChanged } from '../userRequests';
import { createTitlePreferenceBody, type IdFieldRule } from './titlePreferenceBody';
import type { UserListName } from './userLists';
import { removeUnsentTitle } from './unsentTitles';

// Changes the user's watchlist, likes, dislikes and hidden titles. A guest's titles stay on the device. For signed-in
// users, the server stores everything except dislikes.

/** The requests, the store actions and the record's flags for adding and removing titles. */
const LIST_OPERATIONS = {
  watchlist: {
    add: corvidApi.addWatchlist,
    remove: corvidApi.deleteWatchlist,
    whenAdded: ['ADD_TO_WATCHLIST', { addedToWatchList: true }],
    whenRemoved: ['REMOVE_FROM_WATCHLIST', { addedToWatchList: false }],
  },
  liked: {
    add: corvidApi.addLike,
    remove: corvidApi.deleteLike,
    whenAdded: ['LIKE_MOVIE', { liked: true, disliked: false }],
    whenRemoved: ['REMOVE_LIKE', { liked: false, disliked: false }],
  },
  hidden: {
    add: corvidApi.addHide,
    remove: corvidApi.deleteHide,
    whenAdded: ['HIDE_MOVIE', { hidden: true }],
    whenRemoved: ['UNHIDE_MOVIE', { hidden: false }],
  },
} as const;

type TitleFlags = Pick<TitleRecord, 'liked' | 'disliked' | 'addedToWatchList' | 'hidden'>;

/** Updates the record that the user tapped, because the stores only update the records in their own lists. */
export const setTitleFlags = (title: TitleRecord, flags: TitleFlags): TitleRecord =>
  Object.assign(title, flags);

export function addToLocalList(list: UserListName, title: TitleRecord): void {
  const [action, flags] = LIST_OPERATIONS[list].whenAdded;
  dispatchBoth(action, setTitleFlags(title, flags));
}

function removeFromLocalList(list: UserListName, title: TitleRecord): void {
  const [action, flags] = LIST_OPERATIONS[list].whenRemoved;
  dispatchBoth(action, setTitleFlags(title, flags));
}

/** Adds the title to a list on the server. `idFieldRule` selects the field for its ID, which depends on the page. */
export const addToServerList = (list: UserListName, title: TitleRecord, idFieldRule: IdFieldRule = list) =>
  LIST_OPERATIONS[list].add(createTitlePreferenceBody(idFieldRule, title));

// For signed-in users, these functions only change a list on this phone once the server has accepted the change.

export async function addToList(
  list: UserListName,
  title: TitleRecord,
  idFieldRule?: IdFieldRule,
): Promise<void> {
  if (!isSignedIn() || (await addToServerUnlessDisliked(list, title, idFieldRule)))
    addToLocalList(list, title);
}

export async function removeFromList(list: UserListName, title: TitleRecord): Promise<void> {
  if (!isSignedIn() || checkRemovedOrShowError(await deleteFromServerList(list, title)))
    removeFromLocalList(list, title);
}

const titleIdsInFlight = new Set<string | undefined>();

/** Whether a like or dislike of the title is in flight. In that case, another tap must not send it again. */
export const isReactionInFlight = (title: TitleRecord): boolean => titleIdsInFlight.has(getTitleId(title));

async function runUnlessInFlight(title: TitleRecord, request: () => Promise<void>): Promise<void> {
  if (isReactionInFlight(title)) return;
  titleIdsInFlight.add(getTitleId(title));
  await request().finally(() => titleIdsInFlight.delete(getTitleId(title)));
}

export const toggleLike = (title: TitleRecord, idFieldRule?: IdFieldRule) =>
  runUnlessInFlight(title, () =>
    title.liked ? removeFromList('liked', title) : addToList('liked', title, idFieldRule),
  );

export const toggleDislike = (title: TitleRecord) =>
  runUnlessInFlight(title, async () => {
    if (title.disliked) {
      setTitleFlags(title, { disliked: false });
      dispatchBoth('REMOVE_DISLIKE_MOVIE', title);
    } else if (!isSignedIn() || (await removeFromLikesAndWatchlist(title))) {
      setTitleFlags(title, { liked: false, addedToWatchList: false, disliked: true });
      dispatchBoth('REMOVE_FROM_WATCHLIST', title);
      dispatchBoth('DISLIKE_MOVIE', title);
    }
  });

/**
 * The server doesn't store dislikes, so a dislike removes the title from the server's likes and watchlist. If only one
 * removal succeeds, the title stays on the other list, and this phone still shows it there.
 */
async function removeFromLikesAndWatchlist(title: TitleRecord): Promise<boolean> {
  const [isUnliked, isOffWatchlist] = await Promise.all([
    deleteForDislike('liked', title, { isOnList: title.liked }),
    deleteForDislike('watchlist', title, { isOnList: title.addedToWatchList }),
  ]);
  if (isUnliked) removeFromLocalList('liked', title);
  if (isOffWatchlist) removeFromLocalList('watchlist', title);
  return isUnliked && isOffWatchlist;
}

/**
 * Removes the title from a list on the server. Ignores failures if it wasn't on the list, so that users can dislike
 * titles even during an outage.
 */
async function deleteForDislike(
  list: UserListName,
  title: TitleRecord,
  { isOnList }: { isOnList?: boolean },
): Promise<boolean> {
  const response = await deleteFromServerList(list, title);
  return isOnList ? checkRemovedOrShowError(response) : !!response;
}

/** Removes a disliked title from the server's likes and watchlist. On failure, it reappears when the lists reload. */
export const removeDislikedFromServer = (title: TitleRecord): Promise<unknown> =>
  Promise.all([
    deleteFromServerList('liked', title).then(
      (response) => response && wasRemoved(response) && dispatchBoth('REMOVE_LIKE', title),
    ),
    // A dislike removes the title from this phone's watchlist even if the server refuses.
    deleteFromServerList('watchlist', title).then(
      (response) => response && dispatchBoth('REMOVE_FROM_WATCHLIST', title),
    ),
  ]);

/**
 * Adds the title to a list on the server, and returns whether to add it to the list on this phone, too. If the user
 * dislikes the title during the request, removes it from the likes or the watchlist again.
 */
async function addToServerUnlessDisliked(
  list: UserListName,
  title: TitleRecord,
  idFieldRule?: IdFieldRule,
): Promise<boolean> {
  const wasDisliked = title.disliked;
  const response = await unlessUserChanged(addToServerList(list, title, idFieldRule));
  if (list === 'watchlist') analyticsTracker.trackAppsFlyerEvents('added_to_watchlist');
  if (!checkAddedOrShowError(response)) return false;
  if (list === 'hidden' || wasDisliked || !title.disliked) return true;
  await deleteFromServerList(list, title);
  return false;
}

async function deleteFromServerList(list: UserListName, title: TitleRecord) {
  const response = await unlessUserChanged(
    LIST_OPERATIONS[list].remove(getTitleId(title) ?? '', { contentType: title.content_type }),
  );
  // If the title is still waiting to be sent to this list, don't send it anymore.
  if (response && wasRemoved(response)) await removeUnsentTitle(list, title);
  return response;
}

/** Another device may have added the title already. */
const wasAdded = ({ data, syserror }: ApiResult<unknown>): boolean =>
  !!data || getErrorStatus(syserror) === 409;

/** Another device may have removed the title already. */
const wasRemoved = ({ data, syserror }: ApiResult<unknown>): boolean => !!data || isNotFound(syserror);

// These functions check whether the server has made a change. If it hasn't, they show an error, so that the user knows
// why nothing happens. If the user has signed out in the meantime, they show nothing.

const createResultCheck =
  (hasSucceeded: (response: ApiResult<unknown>) => boolean) => (response?: ApiResult<unknown>) => {
    if (!response) return false;
    if (!hasSucceeded(response)) showErrorMessage(SOMETHING_WENT_WRONG);
    return hasSucceeded(response);
  };
const checkAddedOrShowError = createResultCheck(wasAdded);
const checkRemovedOrShowError = createResultCheck(wasRemoved);
