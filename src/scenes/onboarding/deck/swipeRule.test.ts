import { expect, test } from 'vitest';
import { getSwipeDirection } from './swipeRule';

test.each([
  ['pulled far to the right', { x: 130, y: 20 }, 'right'],
  ['pulled far to the left', { x: -130, y: -60 }, 'left'],
  ['pushed up', { x: 30, y: -140 }, 'up'],
  ['let go early', { x: 60, y: 10 }, undefined],
  ['pulled down', { x: 10, y: 300 }, undefined],
  ['flicked', { x: 30, y: 0, speedX: 900 }, 'right'],
  ['flicked up', { x: 0, y: -25, speedY: -900 }, 'up'],
  ['pulled out and flicked back', { x: 80, y: 0, speedX: -1800 }, undefined],
  ['only touched', { x: 0, y: 0 }, undefined],
])('decides the direction of a card %s', (_how, release, direction) =>
  expect(getSwipeDirection({ speedX: 0, speedY: 0, ...release })).toBe(direction),
);
