import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { refusalStatus } from '@/api/plainRequest';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { markOpenTitle } from '@/store/openTitle';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { titleId } from '@/utils/titleFacts';
import { preferenceBody } from './preferenceBody';

// The watchlist and the hidden titles. Those of a guest live on the device alone; for everybody else the server
// decides, and nothing changes here before it has agreed.

const isSignedIn = () => !!getUserData(store.getState()).isLogin;

async function isAddedOnServer(title: TitleRecord): Promise<boolean> {
  const { data } = await corvidApi.addWatchlist(preferenceBody('watchlist', title));
  analyticsTracker.trackAppsFlyerEvents('added_to_watchlist');
  return data?.status === 201;
}

async function isRemovedOnServer(title: TitleRecord): Promise<boolean> {
  const { data, syserror } = await corvidApi.deleteWatchlist(titleId(title) ?? '', {
    contentType: title.content_type,
  });
  // Another device may have removed it already.
  return data?.status === 200 || refusalStatus(syserror) === 404;
}

function markOnWatchlist(title: TitleRecord, isOnIt: boolean): void {
  // The mark goes on the record itself, because a page may show a title that no list of the stores holds.
  Object.assign(title, { addedToWatchList: isOnIt });
  markOpenTitle(title, { addedToWatchList: isOnIt });
  dispatchBoth(isOnIt ? 'ADD_TO_WATCHLIST' : 'REMOVE_FROM_WATCHLIST', title);
}

export async function addToWatchlist(title: TitleRecord): Promise<void> {
  if (!isSignedIn() || (await isAddedOnServer(title))) markOnWatchlist(title, true);
}

export async function removeFromWatchlist(title: TitleRecord): Promise<void> {
  if (!isSignedIn() || (await isRemovedOnServer(title))) markOnWatchlist(title, false);
}

export async function hideTitle(title: TitleRecord): Promise<void> {
  if (isSignedIn()) {
    const { data } = await corvidApi.addHide(preferenceBody('hidden', title));
    if (data?.status !== 201) return;
  }
  dispatchBoth('HIDE_MOVIE', title);
}
