import dayjs from 'dayjs';
import type { HomeWidgetEntry } from '@/constants/records';
import { parseDate } from '@/constants/parseDate';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { storage } from '@/platform/storage';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';

// What Home saves on the device, and when that is outdated. Nothing here rejects: if storage fails, the next launch
// loads the data again.

const LAST_SYNC_KEY = 'HOME_API_OPTIMIZATION';
const MAX_AGE_HOURS = 5;

/** Saves a value as JSON. If that fails, resolves with false and keeps the old value. */
export const storeData = (key: string, value: unknown): Promise<boolean> =>
  storage.set(key, JSON.stringify(value)).then(() => true, fallbackTo(false));

/** Returns the saved value, an empty object if there is none, or null if it can't be read. */
export async function getStoreData(key: string): Promise<unknown> {
  try {
    const text = await storage.get(key);
    return text ? JSON.parse(text) : {};
  } catch (error) {
    logIfBug(error);
    return null;
  }
}

/** Returns the time in the server's format, such as "2024-05-01T15:30:00+05:30". */
export const formatSyncTime = (now = Date.now()): string => dayjs(now).format('YYYY-MM-DDTHH:mm:ssZ');

export const storeLastSyncedTime = (time: string): Promise<boolean> => storeData(LAST_SYNC_KEY, time);
const getLastSyncedTime = (): Promise<unknown> => getStoreData(LAST_SYNC_KEY);

/** Whether the saved widget list must be reloaded. `changedAt` is when Home last changed on the server. */
export async function syncRequired(changedAt?: string): Promise<boolean> {
  const lastSyncedTime = await getLastSyncedTime();
  if (typeof lastSyncedTime !== 'string') return true;
  return toTimestamp(changedAt) > toTimestamp(lastSyncedTime) || isPastMaxAge(lastSyncedTime);
}

/** Makes times from different time zones comparable. Returns 0 for missing and invalid ones. */
const toTimestamp = (time?: string): number => Number(parseDate(time) ?? 0);

/** A time far in the future counts as outdated, too, because the clock may have been set back. */
export const isPastMaxAge = (time: string | number): boolean =>
  Math.abs(dayjs().diff(time, 'hour', true)) >= MAX_AGE_HOURS;

/** Saves the time last. If only the time were saved, the next launch wouldn't reload the list. */
export async function saveHomeWidgetList(widgets: readonly HomeWidgetEntry[]): Promise<void> {
  const time = formatSyncTime();
  if (await storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS, widgets)) await storeLastSyncedTime(time);
}
