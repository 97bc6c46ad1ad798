import { expect, test } from 'vitest';
import { getDragVelocity } from './dragVelocity';

const createPath = (...positions: [at: number, x: number][]) => positions.map(([at, x]) => ({ at, x, y: 0 }));

test.each([
  ['a flick that slows down at the end', createPath([0, 0], [20, 30], [40, 58], [49, 60]), 50, 1200],
  ['a finger that rests before it lifts', createPath([0, 0], [100, 120]), 300, 0],
  ['a finger that changes direction', createPath([0, 0], [100, 100], [180, 20]), 180, -1000],
  ['a tap', createPath([0, 0]), 0, 0],
])('measures the final velocity of %s', (_case, path, now, velocityX) =>
  expect(getDragVelocity(path, now)).toEqual({ velocityX, velocityY: 0 }),
);
