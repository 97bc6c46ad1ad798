import { expect, test, vi } from 'vitest';
import { getResumePoint } from '@/components/player/resumePoint';
import { minutesLeft, getProgressBarLength } from './playOffer';

vi.mock('@react-navigation/native', () => ({}));

test.each([
  ['nothing was watched', {}, undefined],
  ['a second is no progress', { progress: 1, duration: 600 }, undefined],
  ['two seconds are', { progress: 2, duration: 600 }, { progress: 2, duration: 600 }],
  ['a number as text', { progress: '61.5', duration: 600 }, { progress: 61, duration: 600 }],
  ["the mark of a partner's app", { progress: '0', duration: 10 }, { progress: 0, duration: 0 }],
  ['what was begun there', { progress: 7, duration: 10 }, { progress: 0, duration: 0 }],
  ['all but the end', { progress: 594, duration: 600 }, { progress: 594, duration: 600 }],
  ['the end', { progress: 595.4, duration: 600.4 }, undefined],
  ['a plain zero', { progress: 0, duration: 10 }, undefined],
])('finds the resume point: %s', (_case, kept, point) => expect(getResumePoint(kept)).toEqual(point));

test.each([
  [{ progress: 30, duration: 600 }, 10, { percent: 5, isFull: false }],
  [{ progress: 945, duration: 1000 }, 1, { percent: 94.5, isFull: false }],
  [{ progress: 950, duration: 1000 }, 1, { percent: 94, isFull: true }],
  [{ progress: 700, duration: 600 }, 0, { percent: 94, isFull: true }],
  [{ progress: 30, duration: 0 }, undefined, { percent: 0, isFull: false }],
])('%o leaves %s minutes', (point, minutes, bar) => {
  expect(minutesLeft(point)).toBe(minutes);
  expect(getProgressBarLength(point)).toEqual(bar);
});
