import { expect, test } from 'vitest';
import { isInViewport } from './isInViewport';

const WINDOW = { width: 375, height: 812 };

test.each([
  ['in the middle of the window is in the viewport', { x: 10, y: 300, width: 200, height: 20 }, true],
  ['that fills the window is in the viewport', { x: 0, y: 0, width: 375, height: 812 }, true],
  ['with its top edge outside is not in the viewport', { x: 10, y: -1, width: 200, height: 20 }, false],
  ['with its bottom edge outside is not in the viewport', { x: 10, y: 800, width: 200, height: 20 }, false],
  ['with its right edge outside is not in the viewport', { x: 200, y: 300, width: 200, height: 20 }, false],
  ['with its left edge outside is in the viewport', { x: -50, y: 300, width: 200, height: 20 }, true],
  ['that is hidden (all zeros) is not in the viewport', { x: 0, y: 0, width: 0, height: 0 }, false],
])('a view %s', (_case, rect, isVisible) => expect(isInViewport(rect, WINDOW)).toBe(isVisible));
