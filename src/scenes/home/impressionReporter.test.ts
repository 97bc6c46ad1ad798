import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createImpressionReporter } from './impressionReporter';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('waits two seconds before the first report, then one second each', () => {
  const reported: string[] = [];
  const updateTitlesInView = createImpressionReporter((title) => reported.push(title));

  updateTitlesInView(['Trailers', 'trailers', undefined, 'Trending Today']);
  vi.advanceTimersByTime(1999);
  expect(reported).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(reported).toEqual(['Trailers']);

  updateTitlesInView(['Short Films', 'New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported).toEqual(['Trailers', 'New Releases', 'Short Films', 'Trailers']);
});

test("doesn't report a widget twice if another one comes into view", () => {
  const reported: string[] = [];
  const updateTitlesInView = createImpressionReporter((title) => reported.push(title));

  updateTitlesInView(['New Releases']);
  vi.advanceTimersByTime(100);
  updateTitlesInView(['New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported.sort()).toEqual(['New Releases', 'Trailers']);
});
