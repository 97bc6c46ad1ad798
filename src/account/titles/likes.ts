import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { isNotFound, refusalStatus } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { showErrorMessage, SOMETHING_WENT_WRONG } from '@/utils/flashMessages';
import { titleId } from '@/utils/title/titleFacts';
import { isSignedIn } from '../currentUser';
import { ownAnswer } from '../ownAnswer';
import { preferenceBody, type PreferenceList } from '../preferences/preferenceBody';
import type { OwnListName } from './ownLists';
import { leaveBehind } from './unsentTitles';

// What a person thinks of a title. Of a guest it stays on the device; everybody else sees it once the server has it.

/**
 * How a title comes on each of the person's lists, and off it again: what the server is asked, what the stores hear, and how
 * the record is marked.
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

/** The stores mark the title in their lists. The record that was tapped may have left them by now. */
export const mark = (title: TitleRecord, marks: Marks): TitleRecord => Object.assign(title, marks);

/** Changes the list on this phone alone. */
export function put(title: TitleRecord, place: 'on' | 'off', list: OwnListName): void {
  const [event, marks] = LISTS[list][place];
  dispatchBoth(event, mark(title, marks));
}

/** Asks the server to put the title on a list. `keys` are those by which the page names its titles to it. */
export const askToAdd = (list: OwnListName, title: TitleRecord, keys: PreferenceList = list) =>
  LISTS[list].add(preferenceBody(keys, title));

// For somebody who is signed in, a list changes once the server has agreed.

export async function addTo(list: OwnListName, title: TitleRecord, keys?: PreferenceList): Promise<void> {
  if (!isSignedIn() || (await isKept(list, title, keys))) put(title, 'on', list);
}

export async function takeOff(list: OwnListName, title: TitleRecord): Promise<void> {
  if (!isSignedIn() || isRemoved(await deleteFrom(list, title))) put(title, 'off', list);
}

const waiting = new Set<string | undefined>();

/** While the server is asked about a title, a further tap would send the same wish again. */
export const isWaitingForServer = (title: TitleRecord): boolean => waiting.has(titleId(title));

async function askOnce(title: TitleRecord, ask: () => Promise<void>): Promise<void> {
  if (isWaitingForServer(title)) return;
  waiting.add(titleId(title));
  await ask();
  waiting.delete(titleId(title));
}

export const toggleLike = (title: TitleRecord, keys?: PreferenceList) =>
  askOnce(title, () => (title.liked ? takeOff('liked', title) : addTo('liked', title, keys)));

export const toggleDislike = (title: TitleRecord) =>
  askOnce(title, async () => {
    if (title.disliked) {
      mark(title, { disliked: false });
      dispatchBoth('REMOVE_DISLIKE_MOVIE', title);
    } else if (!isSignedIn() || (await isForgotten(title))) {
      mark(title, { liked: false, addedToWatchList: false, disliked: true });
      dispatchBoth('REMOVE_FROM_WATCHLIST', title);
      dispatchBoth('DISLIKE_MOVIE', title);
    }
  });

/**
 * The server keeps no dislikes. What it has of a disliked title are the like and the place on the watchlist. Should it
 * forget only one of them, the other stays here, too.
 */
async function isForgotten(title: TitleRecord): Promise<boolean> {
  const [isUnliked, isOffWatchlist] = await Promise.all([
    leaves('liked', title, title.liked),
    leaves('watchlist', title, title.addedToWatchList),
  ]);
  if (isUnliked) put(title, 'off', 'liked');
  if (isOffWatchlist) put(title, 'off', 'watchlist');
  return isUnliked && isOffWatchlist;
}

/** Whether the title is off a list of the server. Where it was on none, somebody can dislike it during an outage, too. */
async function leaves(list: OwnListName, title: TitleRecord, isOnList = false): Promise<boolean> {
  const answer = await deleteFrom(list, title);
  return isOnList ? isRemoved(answer) : !!answer;
}

/** Has the server forget a title that a list has let go at once. What it keeps all the same comes back with its lists. */
export const clearDisliked = (title: TitleRecord): Promise<unknown> =>
  Promise.all([
    deleteFrom('liked', title).then(
      (answer) => answer && isGone(answer) && dispatchBoth('REMOVE_LIKE', title),
    ),
    // The dislike has taken it off the list on the device, whatever the server says.
    deleteFrom('watchlist', title).then((answer) => answer && dispatchBoth('REMOVE_FROM_WATCHLIST', title)),
  ]);

/** Whether the server has the title on the list, and it is to stay there: who dislikes it meanwhile does not want it. */
async function isKept(list: OwnListName, title: TitleRecord, keys?: PreferenceList): Promise<boolean> {
  const wasDisliked = title.disliked;
  const answer = await ownAnswer(askToAdd(list, title, keys));
  if (list === 'watchlist') analyticsTracker.trackAppsFlyerEvents('added_to_watchlist');
  if (!isAdded(answer)) return false;
  if (list === 'hidden' || wasDisliked || !title.disliked) return true;
  await deleteFrom(list, title);
  return false;
}

/** Asks the server to take the title off a list. */
async function deleteFrom(list: OwnListName, title: TitleRecord) {
  const answer = await ownAnswer(
    LISTS[list].remove(titleId(title) ?? '', { contentType: title.content_type }),
  );
  // The server may not have had it yet, and is not to get it after this.
  if (answer && isGone(answer)) await leaveBehind(list, title);
  return answer;
}

/** Whether a title is on a list of the server. Another device may have put it there already. */
const isThere = ({ data, syserror }: ApiResult<unknown>): boolean =>
  !!data || refusalStatus(syserror) === 409;

/** Whether a title is off a list of the server. Another device may have removed it already. */
const isGone = ({ data, syserror }: ApiResult<unknown>): boolean => !!data || isNotFound(syserror);

// Where the server could not be asked, the person hears why nothing changes. Whoever has gone hears nothing.

const isDone = (isAsWished: (answer: ApiResult<unknown>) => boolean) => (answer?: ApiResult<unknown>) => {
  if (!answer) return false;
  if (!isAsWished(answer)) showErrorMessage(SOMETHING_WENT_WRONG);
  return isAsWished(answer);
};
const isAdded = isDone(isThere);
const isRemoved = isDone(isGone);
