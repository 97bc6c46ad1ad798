import { expect, test, vi } from 'vitest';
import { getResumePoint } from '@/components/player/resumePoint';
import { getMinutesLeft, getProgressBarLength } from './playOffer';

vi.mock('@react-navigation/native', () => ({}));

test.each([
  ['an unwatched title', {}, undefined],
  ['a single second', { progress: 1, duration: 600 }, undefined],
  ['two seconds', { progress: 2, duration: 600 }, { progress: 2, duration: 600 }],
  ['progress as text', { progress: '61.5', duration: 600 }, { progress: 61, duration: 600 }],
  ["a title opened in a partner's app", { progress: '0', duration: 10 }, { progress: 0, duration: 0 }],
  ["an estimate for a title in a partner's app", { progress: 7, duration: 10 }, { progress: 0, duration: 0 }],
  ['a title that was almost finished', { progress: 594, duration: 600 }, { progress: 594, duration: 600 }],
  ['a finished title', { progress: 595.4, duration: 600.4 }, undefined],
  ['the number 0', { progress: 0, duration: 10 }, undefined],
])('gets the resume point of %s', (_case, progress, point) =>
  expect(getResumePoint(progress)).toEqual(point),
);

test.each([
  [{ progress: 30, duration: 600 }, 10, { percent: 5, isFull: false }],
  [{ progress: 945, duration: 1000 }, 1, { percent: 94.5, isFull: false }],
  [{ progress: 950, duration: 1000 }, 1, { percent: 94, isFull: true }],
  [{ progress: 700, duration: 600 }, 0, { percent: 94, isFull: true }],
  [{ progress: 30, duration: 0 }, undefined, { percent: 0, isFull: false }],
])('for %o, shows %s minutes left', (point, minutes, bar) => {
  expect(getMinutesLeft(point)).toBe(minutes);
  expect(getProgressBarLength(point)).toEqual(bar);
});
