import { expect, test } from 'vitest';
import { getFingerSpeed } from './fingerSpeed';

const createPath = (...positions: [at: number, x: number][]) => positions.map(([at, x]) => ({ at, x, y: 0 }));

test.each([
  ['a flick that slows down at the end', createPath([0, 0], [20, 30], [40, 58], [49, 60]), 50, 1200],
  ['a finger that rests before it lifts', createPath([0, 0], [100, 120]), 300, 0],
  ['a finger that changes direction', createPath([0, 0], [100, 100], [180, 20]), 180, -1000],
  ['a tap', createPath([0, 0]), 0, 0],
])('measures the final speed of %s', (_case, path, now, speedX) =>
  expect(getFingerSpeed(path, now)).toEqual({ speedX, speedY: 0 }),
);
