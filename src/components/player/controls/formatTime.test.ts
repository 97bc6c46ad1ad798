import { expect, test } from 'vitest';
import { formatTime } from './formatTime';

test.each([
  ['shows only minutes and seconds in a short video', 10, 125, '00:10'],
  ['shows hours from the start of a long video', 605, 5400, '00:10:05'],
  ['shows no hours in a video of just under an hour', 3599, 3599, '59:59'],
  ['rounds the time down to whole seconds', 3909.8, 3910, '01:05:09'],
  ['shows a negative position as 00:00', -6, 125, '00:00'],
  ['shows the duration if the position is past the end', 500, 125, '02:05'],
])('%s', (_case, position, duration, text) => expect(formatTime(position, duration)).toBe(text));
