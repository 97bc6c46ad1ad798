import { expect, test } from 'vitest';
import { createWatchTimer } from './createWatchTimer';

test('counts whole seconds, excluding time away from the player', () => {
  let now = 0;
  const timer = createWatchTimer(() => now);
  const advanceTime = (seconds: number) => void (now += seconds * 1000);
  timer.start();
  advanceTime(30.9);
  expect(timer.stopAndGetSeconds()).toBe(30);
  advanceTime(600);
  timer.start();
  advanceTime(10);
  expect(timer.stopAndGetSeconds()).toBe(10);
});
