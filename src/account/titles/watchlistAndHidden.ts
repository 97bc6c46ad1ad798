import type { TitleRecord } from '@/constants/records';
import { prepareCardRemoval } from '@/platform/cardRemoval';
import type { IdFieldRule } from './titlePreferenceBody';
import { addToList, removeFromList } from './userListChanges';

export const addToWatchlist = (title: TitleRecord) => addToList('watchlist', title);

let isWatchlistFocused = false;

/**
 * Call this when the watchlist page comes to the front, and the returned function when it is covered or closed.
 * Only on that page does a title's card disappear when the user removes it from the watchlist.
 */
export function markWatchlistFocused(): () => void {
  isWatchlistFocused = true;
  return () => void (isWatchlistFocused = false);
}

export async function removeFromWatchlist(title: TitleRecord): Promise<void> {
  const finishRemoval = isWatchlistFocused ? prepareCardRemoval() : undefined;
  await removeFromList('watchlist', title);
  if (!title.addedToWatchList) finishRemoval?.(`${title.name} removed from your watchlist`);
}

export async function hideTitle(title: TitleRecord, idFieldRule?: IdFieldRule): Promise<void> {
  const finishRemoval = prepareCardRemoval();
  await addToList('hidden', title, idFieldRule);
  if (title.hidden) finishRemoval(`${title.name} is hidden`);
}

export async function unhideTitle(title: TitleRecord): Promise<void> {
  const finishRemoval = prepareCardRemoval();
  await removeFromList('hidden', title);
  if (!title.hidden) finishRemoval(`${title.name} is no longer hidden`);
}
