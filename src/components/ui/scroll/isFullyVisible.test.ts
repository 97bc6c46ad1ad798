import { expect, test } from 'vitest';
import { isFullyVisible } from './isFullyVisible';

const WINDOW = { width: 375, height: 812 };

test.each([
  ['in the middle', { x: 10, y: 300, width: 200, height: 20 }, true],
  ['at the very edges', { x: 0, y: 0, width: 375, height: 812 }, true],
  ['its top above the window', { x: 10, y: -1, width: 200, height: 20 }, false],
  ['its bottom below the window', { x: 10, y: 800, width: 200, height: 20 }, false],
  ['its right edge outside', { x: 200, y: 300, width: 200, height: 20 }, false],
  ['its left edge outside', { x: -50, y: 300, width: 200, height: 20 }, true],
  ['not laid out yet', { x: 0, y: 0, width: 0, height: 0 }, false],
])('tells whether a view is inside the window (%s)', (_where, place, isInside) =>
  expect(isFullyVisible(place, WINDOW)).toBe(isInside),
);
