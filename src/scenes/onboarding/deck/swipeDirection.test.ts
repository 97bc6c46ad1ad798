import { expect, test } from 'vitest';
import { getSwipeDirection } from './swipeDirection';

test.each([
  ['dragged far to the right leaves to the right', { x: 130, y: 20 }, 'right'],
  ['dragged far to the left leaves to the left', { x: -130, y: -60 }, 'left'],
  ['dragged far up leaves upwards', { x: 30, y: -140 }, 'up'],
  ['released after a short drag stays', { x: 60, y: 10 }, undefined],
  ['dragged down stays', { x: 10, y: 300 }, undefined],
  ['flicked to the right leaves to the right', { x: 30, y: 0, velocityX: 900 }, 'right'],
  ['flicked up leaves upwards', { x: 0, y: -25, velocityY: -900 }, 'up'],
  ['dragged to the right and flicked back stays', { x: 80, y: 0, velocityX: -1800 }, undefined],
  ['touched but not dragged stays', { x: 0, y: 0 }, undefined],
])('a card %s', (_case, release, direction) =>
  expect(getSwipeDirection({ velocityX: 0, velocityY: 0, ...release })).toBe(direction),
);
