import { expect, test } from 'vitest';
import { createWatchTimer } from './createWatchTimer';

test('ignores time away from the player', () => {
  let now = 0;
  const timer = createWatchTimer(() => now);
  const passTime = (seconds: number) => void (now += seconds * 1000);
  timer.start();
  passTime(30.9);
  expect(timer.take()).toBe(30);
  passTime(600);
  timer.start();
  passTime(10);
  expect(timer.take()).toBe(10);
});
