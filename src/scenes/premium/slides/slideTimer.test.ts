import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createSlideTimer } from './slideTimer';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function strip() {
  const shown: number[] = [];
  return { shown, show: (place: number) => void shown.push(place) };
}

test('advances the slides in order, continues from a chosen one, and wraps around', () => {
  const clock = createSlideTimer();
  const slides = strip();
  clock.attach(slides);
  clock.start(0);
  vi.advanceTimersByTime(8000);
  expect(slides.shown).toEqual([]);

  clock.start(5);
  vi.advanceTimersByTime(4000);
  clock.goOnFrom(3);
  vi.advanceTimersByTime(8000);
  expect(slides.shown).toEqual([1, 4, 0]);
});

test('hands the running clock over to a later slider', () => {
  const clock = createSlideTimer();
  const first = strip();
  const second = strip();
  const letGo = clock.attach(first);
  clock.start(3);
  vi.advanceTimersByTime(4000);
  clock.attach(second);
  letGo();
  clock.start(5);
  vi.advanceTimersByTime(12_000);
  expect(first.shown).toEqual([1]);
  expect(second.shown).toEqual([2, 0, 1]);
});
