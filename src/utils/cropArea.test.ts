import { expect, test } from 'vitest';
import { changeCropArea, getLargestSquare } from './cropArea';

const PHOTO = { width: 1000, height: 600 };
const START = { x: 200, y: 0, side: 600 };

test('starts with the largest square in the middle of the photo', () => {
  expect(getLargestSquare(PHOTO)).toEqual(START);
  expect(getLargestSquare({ width: 600, height: 1000 })).toEqual({ x: 0, y: 200, side: 600 });
});

test.each([
  [
    'moves the crop area left when the user drags the photo to the right',
    START,
    { dx: 0.25 },
    { x: 50, y: 0, side: 600 },
  ],
  ['stops at the edge of the photo', START, { dx: -2, dy: 1 }, { x: 400, y: 0, side: 600 }],
  ['keeps the centre when the user zooms in', START, { zoom: 2 }, { x: 350, y: 150, side: 300 }],
  ['zooms in to at most four times the initial size', START, { zoom: 100 }, { x: 425, y: 225, side: 150 }],
  [
    'stays inside the photo when the user zooms out in a corner',
    { x: 850, y: 450, side: 150 },
    { zoom: 0.1 },
    { x: 400, y: 0, side: 600 },
  ],
])('%s', (_case, area, change, expected) => {
  expect(changeCropArea(area, change, PHOTO)).toEqual(expected);
});
