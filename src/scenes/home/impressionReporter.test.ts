import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createImpressionReporter } from './impressionReporter';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('reports all `REPORTED_HEADINGS` in view after each change, the first one after two seconds', () => {
  const reported: string[] = [];
  const updateHeadingsInView = createImpressionReporter((heading) => reported.push(heading));

  updateHeadingsInView(['Trailers', 'trailers', undefined, 'Trending Today']);
  vi.advanceTimersByTime(1999);
  expect(reported).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(reported).toEqual(['Trailers']);

  updateHeadingsInView(['Short Films', 'New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported).toEqual(['Trailers', 'New Releases', 'Short Films', 'Trailers']);
});

test("doesn't report a widget twice if another one appears before its report", () => {
  const reported: string[] = [];
  const updateHeadingsInView = createImpressionReporter((heading) => reported.push(heading));

  updateHeadingsInView(['New Releases']);
  vi.advanceTimersByTime(100);
  updateHeadingsInView(['New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported.sort()).toEqual(['New Releases', 'Trailers']);
});
