import type { ApiResult } from '@/api/httpClients';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { isNotFound, refusalStatus } from '@/api/plainRequest';
import { CONTENT } from '@/constants/contentTypes';
import type { TitleRecord } from '@/constants/records';
import { waitForAppState } from '@/context-store/restoreAppState';
import { toSavedTitles } from '@/store/savedTitles';
import { titleId } from '@/utils/title/titleFacts';
import { signedInUserId } from '../currentUser';
import { isTransient404 } from '../transient404';
import { retryUntilDone } from '../retryUntilDone';
import { askToAdd, setLocally } from './likes';
import { loadWholeList, titlesInList, type UserListName } from './userLists';
import { keepUnsent, removeUnsent, readUnsent, unsentTitles } from './unsentTitles';

// A guest's lists are stored on the device, everyone else's on the server. When a guest signs in, their titles move to
// the account. The device keeps them until the server has them all, even across restarts.

const NAMES = ['watchlist', 'liked', 'hidden'] as const satisfies UserListName[];

/** Sports have their own ID keys. */
const keysOf = ({ content_type }: TitleRecord) =>
  content_type === CONTENT.SPORTS ? 'withSports' : undefined;

/**
 * Whether the server has decided about the title, so that asking again is pointless. "Not found" and a `AMBIGUOUS_REFUSAL` only
 * count if they last: gateways may answer this for a moment, and a new account may be unknown at first.
 */
function isSettled(title: TitleRecord, { data, syserror }: ApiResult<unknown>): boolean {
  const status = isNotFound(syserror) ? 404 : refusalStatus(syserror);
  const isPassing = isTransient404(`${signedInUserId()}/${titleId(title)}`, status);
  return !!data || ([400, 404, 409, 422].includes(status ?? 0) && !isPassing);
}

/**
 * Titles that the server keeps answering with a `AMBIGUOUS_REFUSAL`. It may have failed, and they exist nowhere else. So they
 * stay on this phone, and the next start of the app sends them again.
 */
const postponed = new WeakSet<TitleRecord>();

/** Whether other titles would fail too: there is no answer, the server is down or busy, or the sign-in has expired. */
const shouldStopSending = ({ syserror }: ApiResult<unknown>) =>
  [undefined, 401, 429, 502, 503, 504].includes(refusalStatus(syserror));

/**
 * Sends the titles to the user's list, the newest last, because the server shows that one first. A title that is
 * refused without a clear reason, perhaps because the server already has it, doesn't hold up the others. Returns
 * whether all were tried.
 */
async function send(name: UserListName, isStillHere: () => boolean): Promise<boolean> {
  const refused: TitleRecord[] = [];
  const isToGo = (title: TitleRecord) => !refused.includes(title) && !postponed.has(title);
  const next = () => unsentTitles()[name]?.filter(isToGo).at(-1);
  for (let title = next(); title && isStillHere(); title = next()) {
    const answer = await askToAdd(name, title, keysOf(title));
    if (!isStillHere()) return false;
    const isDecided = isSettled(title, answer);
    if (isDecided && refusalStatus(answer.syserror) === AMBIGUOUS_REFUSAL) postponed.add(title);
    else if (isDecided) await removeUnsent(name, title);
    else if (shouldStopSending(answer)) return false;
    else refused.push(title);
  }
  return isStillHere();
}

/** Sends and loads the missing lists, each even if another one fails. Returns whether all are complete. */
async function syncGuestTitles(): Promise<boolean> {
  const userId = signedInUserId();
  const isStillHere = () => signedInUserId() === userId;
  let isDone = true;
  for (const name of NAMES) {
    if (!unsentTitles()[name]) continue;
    const isHere = (await send(name, isStillHere)) && (await loadWholeList(name)) && isStillHere();
    const { [name]: left = [], ...others } = unsentTitles();
    if (isHere && left.length === 0) await keepUnsent(others);
    isDone &&= isHere && left.every((title) => postponed.has(title));
  }
  return isDone;
}

/** Call this after a sign-in. Sends the titles on this phone to the server, and loads the user's lists from there. */
export async function transferGuestTitles(): Promise<void> {
  const userId = signedInUserId();
  await waitForAppState();
  if (signedInUserId() !== userId) return;
  await keepUnsent(Object.fromEntries(NAMES.map((name) => [name, toSavedTitles(titlesInList(name))])));
  await retryUntilDone(syncGuestTitles);
}

/** Resumes what the last run couldn't finish. */
export async function resumeTitleTransfer(): Promise<void> {
  if (!signedInUserId()) return;
  await readUnsent();
  if (Object.keys(unsentTitles()).length > 0) await retryUntilDone(syncGuestTitles);
}

/** Call this after a sign-out. Titles that haven't reached the server become the guest's again. */
export async function restoreGuestTitles(): Promise<void> {
  const titles = await readUnsent();
  await keepUnsent({});
  for (const name of NAMES)
    for (const title of [...(titles[name] ?? [])].reverse()) setLocally(title, 'on', name);
}
