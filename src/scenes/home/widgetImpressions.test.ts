import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { widgetImpressions } from './widgetImpressions';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('the first widget in view is reported after two seconds, later ones after one', () => {
  const reported: string[] = [];
  const look = widgetImpressions((title) => reported.push(title));

  look(['Trailers', 'trailers', undefined, 'Trending Today']);
  vi.advanceTimersByTime(1999);
  expect(reported).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(reported).toEqual(['Trailers']);

  look(['Short Films', 'New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported).toEqual(['Trailers', 'New Releases', 'Short Films', 'Trailers']);
});

test('a title whose report is due is not reported twice when another widget comes into view', () => {
  const reported: string[] = [];
  const look = widgetImpressions((title) => reported.push(title));

  look(['New Releases']);
  vi.advanceTimersByTime(100);
  look(['New Releases', 'Trailers']);
  vi.advanceTimersByTime(10_000);
  expect(reported.sort()).toEqual(['New Releases', 'Trailers']);
});
