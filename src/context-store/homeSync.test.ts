import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { storage } from '@/platform/storage';
import { getStoreData, storeData, storeLastSyncedTime, syncRequired, formatSyncTime } from './homeSync';

const HOUR = 3_600_000;
const MINUTE = 60_000;
const NOW = new Date('2024-05-01T15:30:00+05:30').getTime();

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({ now: NOW, toFake: ['Date'] });
});
afterEach(() => vi.useRealTimers());

test('formats times like the server', () => {
  expect(formatSyncTime()).toBe('2024-05-01T15:30:00+05:30');
});

test.each([
  ['never loaded', undefined, '2024-05-01T05:00:00+05:30', true],
  ['loaded 4 hours 59 minutes ago', NOW - 5 * HOUR + MINUTE, undefined, false],
  ['loaded 5 hours ago', NOW - 5 * HOUR, undefined, true],
  ['loaded 5 hours in the future, because the clock was set back', NOW + 5 * HOUR, undefined, true],
  ['changed on the server since then', NOW - HOUR, formatSyncTime(NOW - HOUR + 1000), true],
  ['changed on the server in the same second', NOW - HOUR, formatSyncTime(NOW - HOUR), false],
  ['changed on the server before that', NOW - HOUR, formatSyncTime(NOW - 2 * HOUR), false],
  ['changed since then, by a server in UTC', NOW - HOUR, new Date(NOW).toISOString(), true],
  ['changed before that, by a server in Tokyo', NOW - HOUR, '2024-05-01T16:30:00+09:00', false],
])('decides whether to reload Home: %s', async (_case, loadedAt, trigger, isRequired) => {
  if (loadedAt) await storeLastSyncedTime(formatSyncTime(loadedAt));
  expect(await syncRequired(trigger)).toBe(isRequired);
});

test('reloads with an invalid stored time only after a change on the server', async () => {
  await storeLastSyncedTime('soon');
  expect(await syncRequired()).toBe(false);
  expect(await syncRequired(formatSyncTime())).toBe(true);
});

test('tells missing values from unreadable ones', async () => {
  await storeData('word', 'abc');
  expect(await storage.get('word')).toBe('"abc"');
  expect(await getStoreData('word')).toBe('abc');
  expect(await getStoreData('missing')).toEqual({});
  await storage.set('broken', 'abc');
  expect(await getStoreData('broken')).toBeNull();
});
