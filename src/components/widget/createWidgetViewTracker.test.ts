import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isAtEnd, isNearEnd, createWidgetViewTracker } from './createWidgetViewTracker';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const createView = (y: number) => ({ y, height: 600 });

test.each([
  ['one screen is left', 0, 1200, false],
  ['a little less is left', 1, 1200, true],
  ['the page is shorter than the screen', 0, 300, true],
])('tells whether the end is near when %s: $3', (_case, y, content, isNear) => {
  expect(isNearEnd(createView(y), content)).toBe(isNear);
});

test.each([
  [0, false],
  [598, false],
  [599.5, true],
  [600.5, true],
  [630, false],
])('tells whether the very end is reached at scroll offset %s of 600: %s', (y, isReached) => {
  expect(isAtEnd(createView(y), 1200)).toBe(isReached);
  expect(isAtEnd(createView(0), 400)).toBe(true);
});

test('reports a widget after half of it has been in view for two seconds', () => {
  const reports: number[][] = [];
  const trackViews = createWidgetViewTracker(0.5, (viewed) => reports.push(viewed));
  const widgets = [{ y: 0, height: 300 }, { y: 300, height: 0 }, { y: 300, height: 601 }, undefined];

  trackViews(widgets, createView(0));
  vi.advanceTimersByTime(1900);
  trackViews(widgets, createView(1));
  vi.advanceTimersByTime(100);
  expect(reports).toEqual([[0]]);
  vi.advanceTimersByTime(1900);
  expect(reports).toEqual([[0], [0, 2]]);

  trackViews(widgets, createView(200));
  expect(reports.at(-1)).toEqual([2]);

  // Another page covers them before the two seconds are over.
  trackViews([...widgets, { y: 700, height: 100 }], createView(200));
  vi.advanceTimersByTime(1900);
  trackViews([]);
  vi.advanceTimersByTime(5000);
  expect(reports.at(-1)).toEqual([2]);
  trackViews([...widgets, { y: 700, height: 100 }], createView(200));
  vi.advanceTimersByTime(2000);
  expect(reports.at(-1)).toEqual([2, 4]);
  trackViews(widgets, createView(200));

  // Widgets that come into view together are reported in one call, without the one that has left again.
  reports.length = 0;
  trackViews(
    [...widgets, { y: 900, height: 100 }, { y: 1000, height: 100 }, { y: 1100, height: 100 }],
    createView(600),
  );
  trackViews(
    [...widgets, { y: 900, height: 100 }, { y: 1000, height: 100 }, { y: 2000, height: 100 }],
    createView(600),
  );
  vi.advanceTimersByTime(5000);
  expect(reports).toEqual([[2, 4, 5]]);
});
