import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createImpressionReporter } from './impressionReporter';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('reports the first widget in view after two seconds, and later ones after one', () => {
  const reported: string[] = [];
  const look = createImpressionReporter((title) => reported.push(title));

  look(['Trailers', 'trailers', undefined, 'Trending Today']);
  vi.advanceTimersByTime(1999);
  expect(reported).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(reported).toEqual(['Trailers']);

  look(['Short Films', 'New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported).toEqual(['Trailers', 'New Releases', 'Short Films', 'Trailers']);
});

test('reports a title only once if another widget comes into view before its report', () => {
  const reported: string[] = [];
  const look = createImpressionReporter((title) => reported.push(title));

  look(['New Releases']);
  vi.advanceTimersByTime(100);
  look(['New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported.sort()).toEqual(['New Releases', 'Trailers']);
});
