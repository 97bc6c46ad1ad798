import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createSlideTimer } from './slideTimer';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function createSlider() {
  const shownIndexes: number[] = [];
  return { shownIndexes, show: (index: number) => void shownIndexes.push(index) };
}

test('advances from the current slide and wraps around', () => {
  const timer = createSlideTimer();
  const slider = createSlider();
  timer.attach(slider);
  timer.start(0);
  vi.advanceTimersByTime(8000);
  expect(slider.shownIndexes).toEqual([]);

  timer.start(5);
  vi.advanceTimersByTime(4000);
  timer.continueFrom(3);
  vi.advanceTimersByTime(8000);
  expect(slider.shownIndexes).toEqual([1, 4, 0]);
});

test('keeps running for the next slider', () => {
  const timer = createSlideTimer();
  const first = createSlider();
  const second = createSlider();
  const detach = timer.attach(first);
  timer.start(3);
  vi.advanceTimersByTime(4000);
  timer.attach(second);
  detach();
  timer.start(5);
  vi.advanceTimersByTime(12_000);
  expect(first.shownIndexes).toEqual([1]);
  expect(second.shownIndexes).toEqual([2, 0, 1]);
});
