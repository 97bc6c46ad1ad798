import type { TitleRecord } from '@/constants/records';
import type { PreferenceList } from '../preferences/preferenceBody';
import { addTo, takeOff } from './likes';

export const addToWatchlist = (title: TitleRecord) => addTo('watchlist', title);
export const removeFromWatchlist = (title: TitleRecord) => takeOff('watchlist', title);
export const hideTitle = (title: TitleRecord, keys?: PreferenceList) => addTo('hidden', title, keys);
export const unhideTitle = (title: TitleRecord) => takeOff('hidden', title);
