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

test('formats times the way the server does', () => {
  expect(formatSyncTime()).toBe('2024-05-01T15:30:00+05:30');
});

test.each([
  ['loads Home if it has never loaded', undefined, '2024-05-01T05:00:00+05:30', true],
  ['keeps Home for 4 hours 59 minutes', NOW - 5 * HOUR + MINUTE, undefined, false],
  ['reloads Home after 5 hours', NOW - 5 * HOUR, undefined, true],
  ['reloads Home after the clock was set back by 5 hours', NOW + 5 * HOUR, undefined, true],
  ['reloads Home after a change on the server', NOW - HOUR, formatSyncTime(NOW - HOUR + 1000), true],
  [
    'keeps Home if it loaded in the same second as the last change on the server',
    NOW - HOUR,
    formatSyncTime(NOW - HOUR),
    false,
  ],
  [
    'keeps Home if it loaded after the last change on the server',
    NOW - HOUR,
    formatSyncTime(NOW - 2 * HOUR),
    false,
  ],
  ['reloads Home after a change on a server in UTC', NOW - HOUR, new Date(NOW).toISOString(), true],
  [
    'keeps Home if it loaded after a change on a server in Tokyo',
    NOW - HOUR,
    '2024-05-01T16:30:00+09:00',
    false,
  ],
])('%s', async (_case, loadedAt, changedAt, isRequired) => {
  if (loadedAt) await storeLastSyncedTime(formatSyncTime(loadedAt));
  expect(await syncRequired(changedAt)).toBe(isRequired);
});

test('if the saved time is invalid, reloads Home only after a change on the server', async () => {
  await storeLastSyncedTime('soon');
  expect(await syncRequired()).toBe(false);
  expect(await syncRequired(formatSyncTime())).toBe(true);
});

test('saves values as JSON', async () => {
  await storeData('word', 'abc');
  expect(await storage.get('word')).toBe('"abc"');
  expect(await getStoreData('word')).toBe('abc');
});

test('returns an empty object for a missing value, but null for an unreadable one', async () => {
  await storage.set('broken', 'abc');
  expect([await getStoreData('missing'), await getStoreData('broken')]).toEqual([{}, null]);
});
