import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { areWidgetsOutdated } from './useWidgetReloads';

const HOUR = 3_600_000;
const MINUTE = 60_000;
const NOW = new Date('2024-05-01T15:30:00+05:30').getTime();

beforeEach(() => void vi.useFakeTimers({ now: NOW, toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

test.each([
  ['keeps widgets that were loaded 4 hours 59 minutes ago', NOW - 5 * HOUR + MINUTE, undefined, false],
  ['reloads widgets that were loaded 5 hours ago', NOW - 5 * HOUR, undefined, true],
  ["reloads widgets if the phone's clock has been set back", NOW + 5 * HOUR, undefined, true],
  [
    "reloads widgets that were loaded before the server's last change",
    NOW - HOUR,
    '2024-05-01T14:31:00+05:30',
    true,
  ],
  [
    "keeps widgets that were loaded after the server's last change, even if its time is in UTC",
    NOW - HOUR,
    '2024-05-01T08:59:00+00:00',
    false,
  ],
  ["keeps widgets if the time of the server's last change is invalid", NOW - HOUR, 'soon', false],
])('%s', (_case, loadedAt, changedAt, shouldReload) => {
  expect(areWidgetsOutdated(loadedAt, changedAt)).toBe(shouldReload);
});
