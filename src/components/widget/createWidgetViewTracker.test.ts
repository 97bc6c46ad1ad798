import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isAtEnd, isNearEnd, createWidgetViewTracker } from './createWidgetViewTracker';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const view = (y: number) => ({ y, height: 600 });

test.each([
  ['one screen is left', 0, 1200, false],
  ['a little less is left', 1, 1200, true],
  ['the page is shorter than the screen', 0, 300, true],
])('the end is near when %s: $3', (_when, y, content, isNear) => {
  expect(isNearEnd(view(y), content)).toBe(isNear);
});

test.each([
  [0, false],
  [598, false],
  [599.5, true],
  [600.5, true],
  [630, false],
])('scrolled to %s of 600, the very end is reached: %s', (y, isReached) => {
  expect(isAtEnd(view(y), 1200)).toBe(isReached);
  expect(isAtEnd(view(0), 400)).toBe(true);
});

test('reports a widget once half of it was in view for two seconds', () => {
  const seen: number[][] = [];
  const look = createWidgetViewTracker(0.5, (viewed) => seen.push(viewed));
  const widgets = [{ y: 0, height: 300 }, { y: 300, height: 0 }, { y: 300, height: 601 }, undefined];

  look(widgets, view(0));
  vi.advanceTimersByTime(1900);
  look(widgets, view(1));
  vi.advanceTimersByTime(100);
  expect(seen).toEqual([[0]]);
  vi.advanceTimersByTime(1900);
  expect(seen).toEqual([[0], [0, 2]]);

  look(widgets, view(200));
  expect(seen.at(-1)).toEqual([2]);

  // Another page covers them before the two seconds are over.
  look([...widgets, { y: 700, height: 100 }], view(200));
  vi.advanceTimersByTime(1900);
  look([]);
  vi.advanceTimersByTime(5000);
  expect(seen.at(-1)).toEqual([2]);
  look([...widgets, { y: 700, height: 100 }], view(200));
  vi.advanceTimersByTime(2000);
  expect(seen.at(-1)).toEqual([2, 4]);
  look(widgets, view(200));

  // Two that arrive together are reported as one change, without the one that has left again.
  seen.length = 0;
  look([...widgets, { y: 900, height: 100 }, { y: 1000, height: 100 }, { y: 1100, height: 100 }], view(600));
  look([...widgets, { y: 900, height: 100 }, { y: 1000, height: 100 }, { y: 2000, height: 100 }], view(600));
  vi.advanceTimersByTime(5000);
  expect(seen).toEqual([[2, 4, 5]]);
});
