import dayjs from 'dayjs';
import type { HomeWidgetEntry } from '@/constants/records';
import { readDate } from '@/constants/readDate';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { storage } from '@/platform/storage';
import { noteCaught, otherwise } from '@/utils/caught';

// What Home stores on the device, and when that is outdated. Nothing here rejects: if storage fails, the next start
// loads the data again.

const LAST_SYNC = 'HOME_API_OPTIMIZATION';
const HOURS_FRESH = 4;

/** Stores a value as JSON. If that fails, resolves with false and keeps the old value. */
export const storeData = (key: string, value: unknown): Promise<boolean> =>
  storage.set(key, JSON.stringify(value)).then(() => true, otherwise(false));

/** Returns the stored value: an empty object if there is none, or null if it can't be read. */
export async function getStoreData(key: string): Promise<unknown> {
  try {
    const text = await storage.get(key);
    return text ? JSON.parse(text) : {};
  } catch (error) {
    noteCaught(error);
    return null;
  }
}

/** The time in the server's format, such as "2024-05-01T15:30:00+05:30". */
export const syncTime = (now = Date.now()): string => dayjs(now).format('YYYY-MM-DDTHH:mm:ssZ');

export const storeLastSyncedTime = (time: string): Promise<boolean> => storeData(LAST_SYNC, time);
const getLastSyncedTime = (): Promise<unknown> => getStoreData(LAST_SYNC);

/** Whether the stored widget list must be reloaded. `trigger` is when Home last changed on the server. */
export async function syncRequired(trigger?: string): Promise<boolean> {
  const lastSync = await getLastSyncedTime();
  if (typeof lastSync !== 'string') return true;
  return momentOf(trigger) > momentOf(lastSync) || isHoursOld(lastSync);
}

/** Phones abroad and some servers write the same moment differently. */
const momentOf = (time?: string): number => Number(readDate(time) ?? 0);

/** Whether data from that time is outdated anyway. Times far ahead count too: the clock may have been set back. */
export const isHoursOld = (time: string | number): boolean =>
  Math.trunc(Math.abs(dayjs().diff(time, 'hour', true))) > HOURS_FRESH;

/** Stores Home's widget list, then its time. A time without the list would keep the next start from reloading it. */
export async function keepHomeWidgets(list: readonly HomeWidgetEntry[]): Promise<void> {
  const time = syncTime();
  if (await storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS, list)) await storeLastSyncedTime(time);
}
