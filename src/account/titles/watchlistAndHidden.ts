import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { isSignedIn } from '../currentUser';
import { deleteFrom, isAdded, isKept, isRemoved, mark } from './likes';
import { ownAnswer } from '../ownAnswer';
import { preferenceBody, type PreferenceList } from '../preferences/preferenceBody';

// The watchlist and the hidden titles. Those of a guest live on the device alone; for everybody else the server
// decides, and nothing changes here before it has agreed.

async function isAddedOnServer(title: TitleRecord): Promise<boolean> {
  const answer = await ownAnswer(corvidApi.addWatchlist(preferenceBody('watchlist', title)));
  analyticsTracker.trackAppsFlyerEvents('added_to_watchlist');
  return isAdded(answer);
}

function markOnWatchlist(title: TitleRecord, isOnIt: boolean): void {
  mark(title, { addedToWatchList: isOnIt });
  dispatchBoth(isOnIt ? 'ADD_TO_WATCHLIST' : 'REMOVE_FROM_WATCHLIST', title);
}

function markHidden(title: TitleRecord, isHidden: boolean): void {
  Object.assign(title, { hidden: isHidden });
  dispatchBoth(isHidden ? 'HIDE_MOVIE' : 'UNHIDE_MOVIE', title);
}

export async function addToWatchlist(title: TitleRecord): Promise<void> {
  if (isSignedIn() && !(await isKept('watchlist', title, isAddedOnServer(title)))) return;
  markOnWatchlist(title, true);
}

export async function removeFromWatchlist(title: TitleRecord): Promise<void> {
  if (!isSignedIn() || isRemoved(await deleteFrom('watchlist', title))) markOnWatchlist(title, false);
}

export async function hideTitle(title: TitleRecord, keys: PreferenceList = 'hidden'): Promise<void> {
  if (isSignedIn() && !isAdded(await ownAnswer(corvidApi.addHide(preferenceBody(keys, title))))) return;
  markHidden(title, true);
}

export async function unhideTitle(title: TitleRecord): Promise<void> {
  if (!isSignedIn() || isRemoved(await deleteFrom('hidden', title))) markHidden(title, false);
}
