import { expect, test, vi } from 'vitest';
import { getMinutesLeft, getProgressBarLength } from './playOffer';

vi.mock('@react-navigation/native', () => ({}));

test.each([
  [{ progress: 30, duration: 600 }, 10, { percent: 5, isFull: false }],
  [{ progress: 945, duration: 1000 }, 1, { percent: 94.5, isFull: false }],
  [{ progress: 950, duration: 1000 }, 1, { percent: 94, isFull: true }],
  [{ progress: 700, duration: 600 }, 0, { percent: 94, isFull: true }],
  [{ progress: 30, duration: 0 }, undefined, { percent: 0, isFull: false }],
])('shows the minutes left and the progress bar for %o', (point, minutes, bar) => {
  expect(getMinutesLeft(point)).toBe(minutes);
  expect(getProgressBarLength(point)).toEqual(bar);
});
