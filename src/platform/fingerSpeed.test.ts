import { expect, test } from 'vitest';
import { fingerSpeed } from './fingerSpeed';

const steps = (...places: [at: number, x: number][]) => places.map(([at, x]) => ({ at, x, y: 0 }));

test.each([
  ['flicks, with a tiny last step', steps([0, 0], [20, 30], [40, 58], [49, 60]), 50, 1200],
  ['rests before it lets go', steps([0, 0], [100, 120]), 300, 0],
  ['turns back', steps([0, 0], [100, 100], [180, 20]), 180, -1000],
  ['only touches', steps([0, 0]), 0, 0],
])('a finger that %s', (_how, path, now, speedX) =>
  expect(fingerSpeed(path, now)).toEqual({ speedX, speedY: 0 }),
);
