import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { areWidgetsOutdated } from './useWidgetReloads';

const HOUR = 3_600_000;
const MINUTE = 60_000;
const NOW = new Date('2024-05-01T15:30:00+05:30').getTime();

beforeEach(() => void vi.useFakeTimers({ now: NOW, toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

test.each([
  ['there for 4 hours 59 minutes', NOW - 5 * HOUR + MINUTE, undefined, false],
  ['there for 5 hours', NOW - 5 * HOUR, undefined, true],
  ['there in 5 hours, because the clock was set back', NOW + 5 * HOUR, undefined, true],
  ['there since before the server changed', NOW - HOUR, '2024-05-01T14:31:00+05:30', true],
  ['there since after that, on a phone or server abroad', NOW - HOUR, '2024-05-01T08:59:00+00:00', false],
  ['there for an hour, and the server tells no time', NOW - HOUR, 'soon', false],
])('reloads widgets that have been %s: $3', (_how, since, changedAt, isSo) => {
  expect(areWidgetsOutdated(since, changedAt)).toBe(isSo);
});
