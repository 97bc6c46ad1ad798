import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { refusalStatus } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { showErrorMessage, SOMETHING_WENT_WRONG } from '@/utils/flashMessages';
import { titleId } from '@/utils/title/titleFacts';
import { isSignedIn } from '../currentUser';
import { ownAnswer } from '../ownAnswer';
import { preferenceBody, type PreferenceList } from '../preferences/preferenceBody';
import type { OwnListName } from './ownLists';
import { leaveBehind } from './unsentTitles';

// What a person thinks of a title. Of a guest it stays on the device; everybody else sees a like or a dislike once
// the server has it.

type Opinion = Pick<TitleRecord, 'liked' | 'disliked' | 'addedToWatchList'>;

/** The stores mark the title in their lists. The record that was tapped may have left them by now. */
export const mark = (title: TitleRecord, opinion: Opinion): TitleRecord => Object.assign(title, opinion);

const waiting = new Set<string | undefined>();

/** While the server is asked about a title, a further tap would send the same wish again. */
export const isWaitingForServer = (title: TitleRecord): boolean => waiting.has(titleId(title));

async function askOnce(title: TitleRecord, ask: () => Promise<void>): Promise<void> {
  if (isWaitingForServer(title)) return;
  waiting.add(titleId(title));
  await ask();
  waiting.delete(titleId(title));
}

/** Once the server has it, for somebody who is signed in. `keys` are those by which the page names its titles to it. */
export async function addLike(title: TitleRecord, keys: PreferenceList = 'liked'): Promise<void> {
  if (isSignedIn() && !(await isKept('liked', title, isLikedOnServer(title, keys)))) return;
  mark(title, { liked: true, disliked: false });
  dispatchBoth('LIKE_MOVIE', title);
}

export const toggleLike = (title: TitleRecord, keys?: PreferenceList) =>
  askOnce(title, async () => {
    if (!title.liked) return addLike(title, keys);
    if (isSignedIn() && !isRemoved(await deleteFrom('liked', title))) return;
    mark(title, { liked: false, disliked: false });
    dispatchBoth('REMOVE_LIKE', title);
  });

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
  if (isUnliked) dispatchBoth('REMOVE_LIKE', mark(title, { liked: false }));
  if (isOffWatchlist) dispatchBoth('REMOVE_FROM_WATCHLIST', mark(title, { addedToWatchList: false }));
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

const isLikedOnServer = async (title: TitleRecord, keys: PreferenceList) =>
  isAdded(await ownAnswer(corvidApi.addLike(preferenceBody(keys, title))));

const DELETE = {
  liked: corvidApi.deleteLike,
  watchlist: corvidApi.deleteWatchlist,
  hidden: corvidApi.deleteHide,
};

/** Whether the title is to stand on a list that the server is adding it to: who dislikes it meanwhile does not want it. */
export async function isKept(list: OwnListName, title: TitleRecord, adding: Promise<boolean>) {
  const wasDisliked = title.disliked;
  if (!(await adding)) return false;
  if (wasDisliked || !title.disliked) return true;
  await deleteFrom(list, title);
  return false;
}

/** Asks the server to take the title off a list. */
export async function deleteFrom(list: OwnListName, title: TitleRecord) {
  const answer = await ownAnswer(DELETE[list](titleId(title) ?? '', { contentType: title.content_type }));
  // The server may not have had it yet, and is not to get it after this.
  if (answer && isGone(answer)) await leaveBehind(list, title);
  return answer;
}

/** Whether a title is on a list of the server. Another device may have put it there already. */
const isThere = ({ data, syserror }: ApiResult<unknown>): boolean =>
  !!data || refusalStatus(syserror) === 409;

/** Whether a title is off a list of the server. Another device may have removed it already. */
const isGone = ({ data, syserror }: ApiResult<unknown>): boolean => !!data || refusalStatus(syserror) === 404;

// Where the server could not be asked, the person hears why nothing changes. Whoever has gone hears nothing.

const isDone = (isAsWished: (answer: ApiResult<unknown>) => boolean) => (answer?: ApiResult<unknown>) => {
  if (!answer) return false;
  if (!isAsWished(answer)) showErrorMessage(SOMETHING_WENT_WRONG);
  return isAsWished(answer);
};
export const isAdded = isDone(isThere);
export const isRemoved = isDone(isGone);
