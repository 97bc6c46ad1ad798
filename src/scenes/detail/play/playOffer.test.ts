import { expect, test, vi } from 'vitest';
import { getMinutesLeft, getProgressBarLength } from './playOffer';

vi.mock('@react-navigation/native', () => ({}));

test.each([
  ['a video that has just begun', { progress: 30, duration: 600 }, 10, { percent: 5, isFull: false }],
  [
    'a video whose bar ends less than 1 % beyond the button',
    { progress: 945, duration: 1000 },
    1,
    { percent: 94.5, isFull: false },
  ],
  [
    'a video whose bar would end 1 % beyond the button',
    { progress: 950, duration: 1000 },
    1,
    { percent: 94, isFull: true },
  ],
  ['progress beyond the end', { progress: 700, duration: 600 }, 0, { percent: 94, isFull: true }],
  ['a video of unknown duration', { progress: 30, duration: 0 }, undefined, { percent: 0, isFull: false }],
])('gets the minutes left and the length of the progress bar for %s', (_case, point, minutes, bar) => {
  expect(getMinutesLeft(point)).toBe(minutes);
  expect(getProgressBarLength(point)).toEqual(bar);
});
