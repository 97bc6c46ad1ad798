import type { ApiResult } from '@/api/httpClients';
import { PLAIN_NO } from '@/api/meantStatus';
import { isNotFound, refusalStatus } from '@/api/plainRequest';
import { CONTENT } from '@/constants/contentTypes';
import type { TitleRecord } from '@/constants/records';
import { appStateRestored } from '@/context-store/restoreAppState';
import { keptTitles } from '@/store/keptTitles';
import { titleId } from '@/utils/title/titleFacts';
import { signedInUserId } from '../currentUser';
import { isPassing404 } from '../passing404';
import { untilDone } from '../untilDone';
import { askToAdd, put } from './likes';
import { loadWholeList, ownTitles, type OwnListName } from './ownLists';
import { keepUnsent, leaveBehind, readUnsent, unsentTitles } from './unsentTitles';

// A guest's lists live on the device, those of everybody else on the server. Whoever signs in takes along what they have
// gathered here. The device keeps it until the server has it all, also over a restart.

const NAMES = ['watchlist', 'liked', 'hidden'] as const satisfies OwnListName[];

/** The pages of sports name their events in a way of their own. */
const keysOf = ({ content_type }: TitleRecord) =>
  content_type === CONTENT.SPORTS ? 'withSports' : undefined;

/**
 * Whether the server has decided about the title. What it refuses once, it refuses the next time, too. That there is none
 * must last, and so must a plain "no": a gateway says so for a moment, and a new account is unknown for as long.
 */
function isSettled(title: TitleRecord, { data, syserror }: ApiResult<unknown>): boolean {
  const status = isNotFound(syserror) ? 404 : refusalStatus(syserror);
  const isPassing = isPassing404(`${signedInUserId()}/${titleId(title)}`, status);
  return !!data || ([400, 404, 409, 422].includes(status ?? 0) && !isPassing);
}

/**
 * To these the server says a plain "no". That can be about a fault, and they are nowhere else. So they stay here, and the next
 * start of the app asks again.
 */
const resting = new WeakSet<TitleRecord>();

/** No title would fare better now: nobody answers, the server is down or busy, or the sign-in has ended. */
const isHopeless = ({ syserror }: ApiResult<unknown>) =>
  [undefined, 401, 429, 502, 503, 504].includes(refusalStatus(syserror));

/**
 * Puts the titles on the person's list, the newest last, because the server shows that first. One that it refuses without a
 * clear word, perhaps since it has it already, keeps none of the others away. Answers whether all have had their turn.
 */
async function send(name: OwnListName, isStillHere: () => boolean): Promise<boolean> {
  const refused: TitleRecord[] = [];
  const isToGo = (title: TitleRecord) => !refused.includes(title) && !resting.has(title);
  const next = () => unsentTitles()[name]?.filter(isToGo).at(-1);
  for (let title = next(); title && isStillHere(); title = next()) {
    const answer = await askToAdd(name, title, keysOf(title));
    if (!isStillHere()) return false;
    const isDecided = isSettled(title, answer);
    if (isDecided && refusalStatus(answer.syserror) === PLAIN_NO) resting.add(title);
    else if (isDecided) await leaveBehind(name, title);
    else if (isHopeless(answer)) return false;
    else refused.push(title);
  }
  return isStillHere();
}

/** Brings the lists that are missing, one whatever becomes of the others. Answers whether all are here. */
async function bringOwnTitles(): Promise<boolean> {
  const userId = signedInUserId();
  const isStillHere = () => signedInUserId() === userId;
  let isDone = true;
  for (const name of NAMES) {
    if (!unsentTitles()[name]) continue;
    const isHere = (await send(name, isStillHere)) && (await loadWholeList(name)) && isStillHere();
    const { [name]: left = [], ...others } = unsentTitles();
    if (isHere && left.length === 0) await keepUnsent(others);
    isDone &&= isHere && left.every((title) => resting.has(title));
  }
  return isDone;
}

/** For somebody who has just signed in: their lists come from the server, and what the phone has goes there. */
export async function takeTitlesAlong(): Promise<void> {
  const userId = signedInUserId();
  await appStateRestored();
  if (signedInUserId() !== userId) return;
  await keepUnsent(Object.fromEntries(NAMES.map((name) => [name, keptTitles(ownTitles(name))])));
  await untilDone(bringOwnTitles);
}

/** Goes on where the last run could not. */
export async function takeTitlesAlongAtLast(): Promise<void> {
  if (!signedInUserId()) return;
  await readUnsent();
  if (Object.keys(unsentTitles()).length > 0) await untilDone(bringOwnTitles);
}

/** When somebody signs out, what has not reached the server yet is a guest's again. */
export async function takeTitlesBack(): Promise<void> {
  const titles = await readUnsent();
  await keepUnsent({});
  for (const name of NAMES) for (const title of [...(titles[name] ?? [])].reverse()) put(title, 'on', name);
}
