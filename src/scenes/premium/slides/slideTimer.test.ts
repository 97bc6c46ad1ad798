import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createSlideTimer } from './slideTimer';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function createSlider() {
  const shownIndexes: number[] = [];
  return { shownIndexes, show: (index: number) => void shownIndexes.push(index) };
}

test("doesn't start until there are slides", () => {
  const timer = createSlideTimer();
  const slider = createSlider();
  timer.attach(slider);
  timer.start(0);
  vi.advanceTimersByTime(8000);
  expect(slider.shownIndexes).toEqual([]);
  timer.start(5);
  vi.advanceTimersByTime(4000);
  expect(slider.shownIndexes).toEqual([1]);
});

test('continues from the current slide, and returns to the first one after the last', () => {
  const timer = createSlideTimer();
  const slider = createSlider();
  timer.attach(slider);
  timer.start(5);
  timer.setCurrentIndex(3);
  vi.advanceTimersByTime(8000);
  expect(slider.shownIndexes).toEqual([4, 0]);
});

test('keeps the position and the number of slides when another slider takes over', () => {
  const timer = createSlideTimer();
  const firstSlider = createSlider();
  const secondSlider = createSlider();
  const detach = timer.attach(firstSlider);
  timer.start(3);
  vi.advanceTimersByTime(4000);
  timer.attach(secondSlider);
  detach();
  timer.start(5);
  vi.advanceTimersByTime(12_000);
  expect(firstSlider.shownIndexes).toEqual([1]);
  expect(secondSlider.shownIndexes).toEqual([2, 0, 1]);
});
