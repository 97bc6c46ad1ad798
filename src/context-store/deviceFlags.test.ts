import { expect, test, vi } from 'vitest';
import { checkIf15MinTime, storeAutoRefreshTime } from './deviceFlags';

test.each([
  ['needs no refresh after 14 minutes', '2024-05-01T22:14:00', false],
  ['needs a refresh after 15 minutes', '2024-05-01T22:15:00', true],
  ['needs no refresh after 2 hours if midnight has passed', '2024-05-02T00:20:00', false],
  ['needs a refresh the next morning', '2024-05-02T08:00:00', true],
])('For You %s', async (_case, now, needsRefresh) => {
  vi.useFakeTimers({ now: new Date(now), toFake: ['Date'] });
  await storeAutoRefreshTime(new Date('2024-05-01T22:00:00').toString());
  expect(await checkIf15MinTime(new Date())).toBe(needsRefresh);
  vi.useRealTimers();
});
