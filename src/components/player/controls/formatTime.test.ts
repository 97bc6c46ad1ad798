import { expect, test } from 'vitest';
import { formatTime } from './formatTime';

test.each([
  [10, 125, '00:10'],
  [605, 5400, '00:10:05'],
  [3599, 3599, '59:59'],
  [3909.8, 3910, '01:05:09'],
  [-6, 125, '00:00'],
  [500, 125, '02:05'],
])('shows second %i of a %i-second video as %s', (position, duration, text) =>
  expect(formatTime(position, duration)).toBe(text),
);
