import type { TitleRecord } from '@/constants/records';
import { prepareCardRemoval } from '@/platform/cardRemoval';
import type { PreferenceList } from '../preferences/preferenceBody';
import { addTo, removeFrom } from './likes';

export const addToWatchlist = (title: TitleRecord) => addTo('watchlist', title);

let isWatchlistInFront = false;

/**
 * Call this when the watchlist page comes to the front, and the returned function when it leaves. Titles taken off the
 * watchlist disappear there, but stay on other pages.
 */
export function markWatchlistInFront(): () => void {
  isWatchlistInFront = true;
  return () => void (isWatchlistInFront = false);
}

export async function removeFromWatchlist(title: TitleRecord): Promise<void> {
  const goOn = isWatchlistInFront ? prepareCardRemoval() : undefined;
  await removeFrom('watchlist', title);
  if (!title.addedToWatchList) goOn?.(`${title.name} removed from your watchlist`);
}

export async function hideTitle(title: TitleRecord, keys?: PreferenceList): Promise<void> {
  const goOn = prepareCardRemoval();
  await addTo('hidden', title, keys);
  if (title.hidden) goOn(`${title.name} is hidden`);
}

export async function unhideTitle(title: TitleRecord): Promise<void> {
  const goOn = prepareCardRemoval();
  await removeFrom('hidden', title);
  if (!title.hidden) goOn(`${title.name} is no longer hidden`);
}
