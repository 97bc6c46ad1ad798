import { expect, test, vi } from 'vitest';
import { getMinutesLeft, getProgressBarLength } from './playOffer';

vi.mock('@react-navigation/native', () => ({}));

test.each([
  ['10 minutes after 30 seconds of a 10-minute video', 10, { progress: 30, duration: 600 }],
  ['1 minute if 55 seconds are left', 1, { progress: 945, duration: 1000 }],
  ['1 minute if 50 seconds are left', 1, { progress: 950, duration: 1000 }],
  ['0 minutes if the progress is beyond the end', 0, { progress: 700, duration: 600 }],
  ["unknown if the video's duration is unknown", undefined, { progress: 30, duration: 0 }],
])('the time left is %s', (_case, minutes, point) => expect(getMinutesLeft(point)).toBe(minutes));

test.each([
  [
    'covers 5% of the row after 5% of the video',
    { progress: 30, duration: 600 },
    { percent: 5, reachesCorner: false },
  ],
  [
    'ends just past the button after 94.5% of the video',
    { progress: 945, duration: 1000 },
    { percent: 94.5, reachesCorner: false },
  ],
  [
    'ends with the button after 95% of the video',
    { progress: 950, duration: 1000 },
    { percent: 94, reachesCorner: true },
  ],
  [
    'ends with the button if the progress is beyond the end of the video',
    { progress: 700, duration: 600 },
    { percent: 94, reachesCorner: true },
  ],
  [
    'is empty for a video of unknown duration',
    { progress: 30, duration: 0 },
    { percent: 0, reachesCorner: false },
  ],
])('the progress bar %s', (_case, point, bar) => expect(getProgressBarLength(point)).toEqual(bar));
