import { expect, test } from 'vitest';
import { createWatchTimer } from './createWatchTimer';

test('ignores time away from the player, and counts no second twice', () => {
  let now = 0;
  const clock = createWatchTimer(() => now);
  const spend = (seconds: number) => void (now += seconds * 1000);
  clock.start();
  spend(30.9);
  expect(clock.take()).toBe(30);
  spend(600);
  clock.start();
  spend(10);
  expect(clock.take()).toBe(10);
});
