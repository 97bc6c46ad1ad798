import { expect, test, vi } from 'vitest';
import { getMinutesLeft, getProgressBarLength } from './playOffer';

vi.mock('@react-navigation/native', () => ({}));

test.each([
  ['a video that has just begun', 10, { progress: 30, duration: 600 }],
  ['a video with 55 seconds left', 1, { progress: 945, duration: 1000 }],
  ['a video with 50 seconds left', 1, { progress: 950, duration: 1000 }],
  ['progress beyond the end', 0, { progress: 700, duration: 600 }],
  ['a video of unknown duration', undefined, { progress: 30, duration: 0 }],
])('gets the minutes left for %s: %s', (_case, minutes, point) =>
  expect(getMinutesLeft(point)).toBe(minutes),
);

test.each([
  ['5 % for a video that has just begun', { progress: 30, duration: 600 }, { percent: 5, isFull: false }],
  [
    '94.5 % if it ends less than 1 % beyond the button',
    { progress: 945, duration: 1000 },
    { percent: 94.5, isFull: false },
  ],
  [
    '94 % if it would end 1 % beyond the button',
    { progress: 950, duration: 1000 },
    { percent: 94, isFull: true },
  ],
  ['94 % for progress beyond the end', { progress: 700, duration: 600 }, { percent: 94, isFull: true }],
  ['0 % for a video of unknown duration', { progress: 30, duration: 0 }, { percent: 0, isFull: false }],
])('the length of the progress bar is %s', (_case, point, bar) =>
  expect(getProgressBarLength(point)).toEqual(bar),
);
