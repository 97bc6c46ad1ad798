import { expect, test, vi } from 'vitest';
import { checkIf15MinTime, storeAutoRefreshTime } from './deviceFlags';

test.each([
  ['14 minutes later', '2024-05-01T22:14:00', false],
  ['a quarter of an hour later', '2024-05-01T22:15:00', true],
  ['just after midnight', '2024-05-02T00:20:00', false],
  ['the next morning', '2024-05-02T08:00:00', true],
])('decides whether For You, last seen at 10 pm, needs a refresh: %s', async (_when, now, isOld) => {
  vi.useFakeTimers({ now: new Date(now), toFake: ['Date'] });
  await storeAutoRefreshTime(new Date('2024-05-01T22:00:00').toString());
  expect(await checkIf15MinTime(new Date())).toBe(isOld);
  vi.useRealTimers();
});
