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
import { signedInUserId } from '../currentUser';
import { preferenceBody } from '../preferences/preferenceBody';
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

const keep = (titles: GuestTitles) => storeTexts([[KEY, JSON.stringify(titles)]]);

async function kept(): Promise<GuestTitles | undefined> {
  return readKept(KEY, await storage.get(KEY)) as GuestTitles | undefined;
}

/** Whether the server has decided about the title. What it refuses once, it refuses the next time, too. */
const isSettled = ({ data, syserror }: ApiResult<unknown>) =>
  !!data || [400, 404, 409, 422].includes(refusalStatus(syserror) ?? 0);

/** Puts the titles on the person's lists, the newest last, because the server shows that first. */
async function send(titles: GuestTitles, isStillHere: () => boolean): Promise<boolean> {
  for (const name of NAMES) {
    const waiting = [...(titles[name] ?? [])];
    while (waiting.length > 0) {
      if (!isStillHere() || !isSettled(await ADD[name](waiting.at(-1)!))) return false;
      waiting.pop();
      titles = { ...titles, [name]: [...waiting] };
      await keep(titles);
    }
  }
  return true;
}

async function bringOwnTitles(titles: GuestTitles): Promise<void> {
  const userId = signedInUserId();
  const isStillHere = () => signedInUserId() === userId;
  if (!(await send(titles, isStillHere))) return;
  for (const name of NAMES) if (!isStillHere() || !(await loadWholeList(name))) return;
  await storage.remove(KEY).catch(() => {});
  actionDispatch('MARK_TITLES');
}

/** For somebody who has just signed in: their lists come from the server, and what the phone has goes there. */
export async function takeTitlesAlong(): Promise<void> {
  const titles = Object.fromEntries(NAMES.map((name) => [name, keptTitles(ownTitles(name))]));
  await keep(titles);
  await bringOwnTitles(titles);
}

/** Goes on where the last run could not. */
export async function takeTitlesAlongAtLast(): Promise<void> {
  const titles = signedInUserId() && (await kept());
  if (titles) await bringOwnTitles(titles);
}

const REACTION = { watchlist: 'ADD_TO_WATCHLIST', liked: 'LIKE_MOVIE', hidden: 'HIDE_MOVIE' } as const;

/** When somebody signs out, what has not reached the server yet is a guest's again. */
export async function takeTitlesBack(): Promise<void> {
  const titles = (await kept().catch(() => undefined)) ?? {};
  await storage.remove(KEY).catch(() => {});
  for (const name of NAMES)
    for (const title of [...(titles[name] ?? [])].reverse()) dispatchBoth(REACTION[name], title);
}
