import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { refusalStatus } from '@/api/plainRequest';
import { CONTENT } from '@/constants/contentTypes';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { storage } from '@/platform/storage';
import { readKept } from '@/store/keptRecords';
import { keptTitles } from '@/store/keptTitles';
import { storeTexts } from '@/store/storeTexts';
import { isSameTitle } from '@/utils/title/titleIdentity';
import { signedInUserId } from '../currentUser';
import { preferenceBody } from '../preferences/preferenceBody';
import { untilDone } from '../untilDone';
import { loadWholeList, ownTitles, type OwnListName } from './ownLists';

// A guest's lists live on the device, those of everybody else on the server. Whoever signs in takes along what they have
// gathered here. The device keeps it until the server has it all, also over a restart.

type GuestTitles = Partial<Record<OwnListName, TitleRecord[]>>;
const KEY = 'guestTitles';

const NAMES = ['watchlist', 'liked', 'hidden'] as const satisfies OwnListName[];

/** The pages of sports name their events in a way of their own. */
const keysOf = (title: TitleRecord, list: 'liked' | 'hidden') =>
  title.content_type === CONTENT.SPORTS ? 'withSports' : list;

const ADD: Record<OwnListName, (title: TitleRecord) => Promise<ApiResult<unknown>>> = {
  watchlist: (title) => corvidApi.addWatchlist(preferenceBody('watchlist', title)),
  liked: (title) => corvidApi.addLike(preferenceBody(keysOf(title, 'liked'), title)),
  hidden: (title) => corvidApi.addHide(preferenceBody(keysOf(title, 'hidden'), title)),
};

/** The lists that have not come from the server yet, each with the titles that are still to go there. */
let waiting: GuestTitles = {};

async function keep(titles: GuestTitles): Promise<void> {
  waiting = titles;
  if (Object.keys(titles).length > 0) await storeTexts([[KEY, JSON.stringify(titles)]]);
  else await storage.remove(KEY).catch(() => {});
}

async function kept(): Promise<GuestTitles> {
  const titles = readKept(KEY, await storage.get(KEY).catch(() => null)) as GuestTitles | undefined;
  return { ...titles, ...waiting };
}

/** Whether the server has decided about the title. What it refuses once, it refuses the next time, too. */
const isSettled = ({ data, syserror }: ApiResult<unknown>) =>
  !!data || [400, 404, 409, 422].includes(refusalStatus(syserror) ?? 0);

/** A title that the server has, or that the person has taken off the list meanwhile, is not to go there any more. */
export async function leaveBehind(name: OwnListName, title: TitleRecord): Promise<void> {
  const titles = waiting[name];
  const others = titles?.filter((other) => other !== title && !isSameTitle(other, title));
  if (titles && titles.length !== others?.length) await keep({ ...waiting, [name]: others });
}

/** Puts the titles on the person's list, the newest last, because the server shows that first. */
async function send(name: OwnListName, isStillHere: () => boolean): Promise<boolean> {
  while (isStillHere() && waiting[name]?.length) {
    const title = waiting[name].at(-1)!;
    if (!isSettled(await ADD[name](title)) || !isStillHere()) return false;
    await leaveBehind(name, title);
  }
  return isStillHere();
}

/** Brings the lists that are missing, one whatever becomes of the others. Answers whether all are here. */
async function bringOwnTitles(): Promise<boolean> {
  const userId = signedInUserId();
  const isStillHere = () => signedInUserId() === userId;
  for (const name of NAMES) {
    if (!waiting[name] || !(await send(name, isStillHere))) continue;
    if (!(await loadWholeList(name)) || !isStillHere()) continue;
    const { [name]: _here, ...others } = waiting;
    await keep(others);
  }
  if (isStillHere()) actionDispatch('MARK_TITLES');
  return Object.keys(waiting).length === 0;
}

/** For somebody who has just signed in: their lists come from the server, and what the phone has goes there. */
export async function takeTitlesAlong(): Promise<void> {
  await keep(Object.fromEntries(NAMES.map((name) => [name, keptTitles(ownTitles(name))])));
  await untilDone(bringOwnTitles);
}

/** Goes on where the last run could not. */
export async function takeTitlesAlongAtLast(): Promise<void> {
  if (!signedInUserId()) return;
  waiting = await kept();
  if (Object.keys(waiting).length > 0) await untilDone(bringOwnTitles);
}

const REACTION = { watchlist: 'ADD_TO_WATCHLIST', liked: 'LIKE_MOVIE', hidden: 'HIDE_MOVIE' } as const;

/** When somebody signs out, what has not reached the server yet is a guest's again. */
export async function takeTitlesBack(): Promise<void> {
  const titles = await kept();
  await keep({});
  for (const name of NAMES)
    for (const title of [...(titles[name] ?? [])].reverse()) dispatchBoth(REACTION[name], title);
}
