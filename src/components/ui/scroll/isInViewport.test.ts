import { expect, test } from 'vitest';
import { isInViewport } from './isInViewport';

const WINDOW = { width: 375, height: 812 };

test.each([
  ['in the middle of the window', { x: 10, y: 300, width: 200, height: 20 }, true],
  ['as large as the window', { x: 0, y: 0, width: 375, height: 812 }, true],
  ['with its top edge outside', { x: 10, y: -1, width: 200, height: 20 }, false],
  ['with its bottom edge outside', { x: 10, y: 800, width: 200, height: 20 }, false],
  ['with its right edge outside', { x: 200, y: 300, width: 200, height: 20 }, false],
  ['with its left edge outside', { x: -50, y: 300, width: 200, height: 20 }, true],
  ['without a size', { x: 0, y: 0, width: 0, height: 0 }, false],
])('checks whether a view %s counts as in the viewport: $2', (_case, rect, isVisible) =>
  expect(isInViewport(rect, WINDOW)).toBe(isVisible),
);
