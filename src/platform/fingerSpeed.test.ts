import { expect, test } from 'vitest';
import { getFingerSpeed } from './fingerSpeed';

const createPath = (...positions: [at: number, x: number][]) => positions.map(([at, x]) => ({ at, x, y: 0 }));

test.each([
  ['flicks and slows down at the end', createPath([0, 0], [20, 30], [40, 58], [49, 60]), 50, 1200],
  ['rests before it lifts', createPath([0, 0], [100, 120]), 300, 0],
  ['reverses', createPath([0, 0], [100, 100], [180, 20]), 180, -1000],
  ['only taps', createPath([0, 0]), 0, 0],
])('measures $3 points per second when a finger %s', (_case, path, now, speedX) =>
  expect(getFingerSpeed(path, now)).toEqual({ speedX, speedY: 0 }),
);
