import dayjs from 'dayjs';
import type { HomeWidgetEntry } from '@/constants/records';
import { readDate } from '@/constants/readDate';
import { ASYNC_STORAGE_KEYS } from '@/constants/storageKeys';
import { storage } from '@/platform/storage';
import { noteCaught, otherwise } from '@/utils/caught';

// What Home keeps on the device, and when that is out of date. Nothing here fails: a device that cannot keep or read
// a record makes the next start load it anew.

const LAST_SYNC = 'HOME_API_OPTIMIZATION';
const HOURS_FRESH = 4;

/** Keeps one value under one key, as JSON. Answers whether the device has taken it; otherwise the old value stays. */
export const storeData = (key: string, value: unknown): Promise<boolean> =>
  storage.set(key, JSON.stringify(value)).then(() => true, otherwise(false));

/** The value under a key: an empty record when there is none, null when it cannot be read. */
export async function getStoreData(key: string): Promise<unknown> {
  try {
    const text = await storage.get(key);
    return text ? JSON.parse(text) : {};
  } catch (error) {
    noteCaught(error);
    return null;
  }
}

/** The time as the server writes it, such as "2024-05-01T15:30:00+05:30". */
export const syncTime = (now = Date.now()): string => dayjs(now).format('YYYY-MM-DDTHH:mm:ssZ');

export const storeLastSyncedTime = (time: string): Promise<boolean> => storeData(LAST_SYNC, time);
const getLastSyncedTime = (): Promise<unknown> => getStoreData(LAST_SYNC);

/** Whether the kept widget list has to be loaded again. `trigger` is when the server's Home last changed. */
export async function syncRequired(trigger?: string): Promise<boolean> {
  const lastSync = await getLastSyncedTime();
  if (typeof lastSync !== 'string') return true;
  return momentOf(trigger) > momentOf(lastSync) || isHoursOld(lastSync);
}

/** Phones abroad, and some servers, write the same moment in another way. */
const momentOf = (time?: string): number => Number(readDate(time) ?? 0);

/** Whether what came at that time is out of date anyway. A clock that was set back counts as well. */
export const isHoursOld = (time: string | number): boolean =>
  Math.trunc(Math.abs(dayjs().diff(time, 'hour', true))) > HOURS_FRESH;

/** The list of Home's widgets and when it was loaded. A time without its list would keep the next start from asking. */
export async function keepHomeWidgets(list: readonly HomeWidgetEntry[]): Promise<void> {
  const time = syncTime();
  if (await storeData(ASYNC_STORAGE_KEYS.HOME_WIDGETS, list)) await storeLastSyncedTime(time);
}
