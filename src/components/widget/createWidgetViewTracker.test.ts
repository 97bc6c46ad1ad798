import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isAtEnd, isNearEnd, createWidgetViewTracker } from './createWidgetViewTracker';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const createViewport = (y: number) => ({ y, height: 600 });

test.each([
  ['is not near its end when one screen is left', 0, 1200, false],
  ['is near its end when less than one screen is left', 1, 1200, true],
  ['is near its end when it is shorter than the screen', 0, 300, true],
])('a page %s', (_case, y, contentHeight, isNear) => {
  expect(isNearEnd(createViewport(y), contentHeight)).toBe(isNear);
});

test.each([
  ['is not at its end when scrolled to the top', 0, false],
  ['is not at its end with two points left', 598, false],
  ['is at its end with half a point left', 599.5, true],
  ['is at its end when scrolled half a point too far', 600.5, true],
  ['is not at its end while it bounces', 630, false],
])('a list %s', (_case, y, isReached) => {
  expect(isAtEnd(createViewport(y), 1200)).toBe(isReached);
});

test('a list shorter than the screen is always at its end', () => {
  expect(isAtEnd(createViewport(0), 400)).toBe(true);
});

const widgets = [{ y: 0, height: 300 }, { y: 300, height: 0 }, { y: 300, height: 601 }, undefined];

function createReportingTracker() {
  const reports: number[][] = [];
  return { reports, trackViews: createWidgetViewTracker(0.5, (viewed) => reports.push(viewed)) };
}

test('reports a widget as viewed once half of it has been visible for two seconds', () => {
  const { reports, trackViews } = createReportingTracker();
  trackViews(widgets, createViewport(0));
  vi.advanceTimersByTime(1900);
  trackViews(widgets, createViewport(1));
  vi.advanceTimersByTime(100);
  expect(reports).toEqual([[0]]);
  vi.advanceTimersByTime(1900);
  expect(reports).toEqual([[0], [0, 2]]);

  trackViews(widgets, createViewport(200));
  expect(reports.at(-1)).toEqual([2]);
});

test('starts counting again if the user leaves the page before the two seconds are over', () => {
  const { reports, trackViews } = createReportingTracker();
  trackViews(widgets, createViewport(200));
  vi.advanceTimersByTime(2000);
  expect(reports).toEqual([[2]]);

  const extendedWidgets = [...widgets, { y: 700, height: 100 }];
  trackViews(extendedWidgets, createViewport(200));
  vi.advanceTimersByTime(1900);
  trackViews([], 'covered');
  vi.advanceTimersByTime(5000);
  expect(reports).toEqual([[2]]);

  trackViews(extendedWidgets, createViewport(200));
  vi.advanceTimersByTime(1900);
  expect(reports).toEqual([[2]]);
  vi.advanceTimersByTime(100);
  expect(reports).toEqual([[2], [2, 4]]);
});

test('reports widgets in one call if they come into view together', () => {
  const { reports, trackViews } = createReportingTracker();
  const newWidgets = [
    { y: 900, height: 100 },
    { y: 1000, height: 100 },
  ];
  trackViews([...widgets, ...newWidgets, { y: 1100, height: 100 }], createViewport(600));
  // The last widget leaves before the two seconds are over.
  trackViews([...widgets, ...newWidgets, { y: 2000, height: 100 }], createViewport(600));
  vi.advanceTimersByTime(5000);
  expect(reports).toEqual([[2, 4, 5]]);
});
