import type { TitleRecord } from '@/constants/records';
import { beforeCardLeaves } from '@/platform/leavingCards';
import type { PreferenceList } from '../preferences/preferenceBody';
import { addTo, takeOff } from './likes';

export const addToWatchlist = (title: TitleRecord) => addTo('watchlist', title);
export const removeFromWatchlist = (title: TitleRecord) => takeOff('watchlist', title);

export async function hideTitle(title: TitleRecord, keys?: PreferenceList): Promise<void> {
  const goOn = beforeCardLeaves();
  await addTo('hidden', title, keys);
  if (title.hidden) goOn(`${title.name} is hidden`);
}

export async function unhideTitle(title: TitleRecord): Promise<void> {
  const goOn = beforeCardLeaves();
  await takeOff('hidden', title);
  if (!title.hidden) goOn(`${title.name} is no longer hidden`);
}
