import type { ApiResult } from '@/api/httpClients';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { isNotFound, getErrorStatus } from '@/api/httpRequest';
import { CONTENT } from '@/constants/contentTypes';
import type { TitleRecord } from '@/constants/records';
import { waitForRestoredState } from '@/context-store/restoreAppState';
import { toSavedTitles } from '@/store/savedTitles';
import { getTitleId } from '@/utils/title/titleFacts';
import { getSignedInUserId } from '../currentUser';
import { checkIf404IsTransient } from '../transient404';
import { retryUnlessUserChanged } from '../retryUnlessUserChanged';
import { addToServerList, addToLocalList } from './userListChanges';
import { loadWholeList, getTitlesInList, type UserListName } from './userLists';
import { saveUnsentTitles, removeUnsentTitle, restoreUnsentTitles, getUnsentTitles } from './unsentTitles';

// A guest's lists are saved on the device, and a signed-in user's on the server. When a guest signs in, their titles
// move to the account. The device keeps them until the server has them all, even across restarts.

const LIST_NAMES = ['watchlist', 'liked', 'hidden'] as const satisfies UserListName[];

const getIdFieldRule = ({ content_type }: TitleRecord) =>
  content_type === CONTENT.SPORTS ? 'pageWithSports' : undefined;

/**
 * Whether the server has accepted or refused the title. "Not found" and an `AMBIGUOUS_REFUSAL` only count as refusals
 * if they last: a gateway may have sent them, or the server may not know a new account yet.
 */
function checkIfServerDecided(title: TitleRecord, { data, syserror }: ApiResult<unknown>): boolean {
  const status = isNotFound(syserror) ? 404 : getErrorStatus(syserror);
  const isTemporary = checkIf404IsTransient(`${getSignedInUserId()}/${getTitleId(title)}`, status);
  return !!data || ([400, 404, 409, 422].includes(status ?? 0) && !isTemporary);
}

/**
 * Titles for which the server keeps returning an `AMBIGUOUS_REFUSAL`. This may be a server error, so the app keeps them
 * on this phone, and sends them again after its next launch.
 */
const postponedTitles = new WeakSet<TitleRecord>();

/**
 * Whether all other titles would fail, too, because there is no response, the server is down or busy, or the sign-in
 * has expired.
 */
const isGeneralFailure = ({ syserror }: ApiResult<unknown>) =>
  [undefined, 401, 429, 502, 503, 504].includes(getErrorStatus(syserror));

/**
 * Sends the unsent titles to the user's list on the server. The newest goes last, because the server puts each title at
 * the start of the list. If a title fails for a reason that may not affect the others, continues with the next one.
 * Returns whether all titles were tried.
 */
async function sendTitles(listName: UserListName, isSameUser: () => boolean): Promise<boolean> {
  const failedTitles: TitleRecord[] = [];
  const canSend = (title: TitleRecord) => !failedTitles.includes(title) && !postponedTitles.has(title);
  const getNextTitle = () => getUnsentTitles()[listName]?.filter(canSend).at(-1);
  for (let title = getNextTitle(); title && isSameUser(); title = getNextTitle()) {
    const response = await addToServerList(listName, title, getIdFieldRule(title));
    if (!isSameUser()) return false;
    const isDecided = checkIfServerDecided(title, response);
    if (isDecided && getErrorStatus(response.syserror) === AMBIGUOUS_REFUSAL) postponedTitles.add(title);
    else if (isDecided) await removeUnsentTitle(listName, title);
    else if (isGeneralFailure(response)) return false;
    else failedTitles.push(title);
  }
  return isSameUser();
}

/** Syncs each list that isn't complete yet, even if another one fails. Returns whether nothing is left to retry. */
async function syncGuestTitles(): Promise<boolean> {
  const userId = getSignedInUserId();
  const isSameUser = () => getSignedInUserId() === userId;
  let isDone = true;
  for (const name of LIST_NAMES) {
    if (!getUnsentTitles()[name]) continue;
    const isSynced = (await sendTitles(name, isSameUser)) && (await loadWholeList(name)) && isSameUser();
    const { [name]: remaining = [], ...otherLists } = getUnsentTitles();
    if (isSynced && remaining.length === 0) await saveUnsentTitles(otherLists);
    isDone &&= isSynced && remaining.every((title) => postponedTitles.has(title));
  }
  return isDone;
}

/** Call this after a sign-in. Sends the titles on this phone to the server, and loads the user's lists from there. */
export async function transferGuestTitles(): Promise<void> {
  const userId = getSignedInUserId();
  await waitForRestoredState();
  if (getSignedInUserId() !== userId) return;
  await saveUnsentTitles(
    Object.fromEntries(LIST_NAMES.map((name) => [name, toSavedTitles(getTitlesInList(name))])),
  );
  await retryUnlessUserChanged(syncGuestTitles);
}

/** Continues the transfer if the last run of the app couldn't finish it. */
export async function resumeTitleTransfer(): Promise<void> {
  if (!getSignedInUserId()) return;
  await restoreUnsentTitles();
  if (Object.keys(getUnsentTitles()).length > 0) await retryUnlessUserChanged(syncGuestTitles);
}

/** Call this after a sign-out. Titles that haven't reached the server become the guest's again. */
export async function restoreGuestTitles(): Promise<void> {
  const titles = await restoreUnsentTitles();
  await saveUnsentTitles({});
  for (const name of LIST_NAMES)
    for (const title of [...(titles[name] ?? [])].reverse()) addToLocalList(name, title);
}
