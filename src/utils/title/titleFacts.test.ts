import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { getPosterURL, getPrimaryLanguage, formatRunTime, formatMatchScore, getTitleId } from './titleFacts';

const posters = ['https://pictures/1.webp', 'https://pictures/2.webp'];
const backdrops = [{ url: 'https://pictures/wide.webp' }];

test.each<[string, string, TitleRecord | undefined, prefersBackdrop: boolean]>([
  ['a missing title', 'http://', undefined, false],
  ['an empty record', 'http://', {}, false],
  ['a title without posters', 'http://', { posters: [], backdrops }, true],
  ['a title whose posters are not a list', 'https://', { posters: {} as string[] }, false],
  ['a title with posters', posters[0], { posters, backdrops }, false],
  ['a title with a backdrop, if backdrops are preferred', backdrops[0].url, { posters, backdrops }, true],
  ['a title without a backdrop, if backdrops are preferred', 'http://', { posters }, true],
])('returns the image URL of %s: %s', (_case, url, title, prefersBackdrop) =>
  expect(getPosterURL(title, prefersBackdrop)).toBe(url),
);

test.each([
  [87.5, '88'],
  [0.4, '0'],
])('formats the match score %s of a title as "%s"', (score, text) =>
  expect(formatMatchScore(score)).toBe(text),
);

test('formats an unknown match score as an empty string', () =>
  expect([0, undefined].map(formatMatchScore)).toEqual(['', '']));

test('formats a runtime without its seconds, and an unknown one as an empty string', () =>
  expect(['02:15:00', '00:00:00', undefined].map((runTime) => formatRunTime({ runTime }))).toEqual([
    '02:15',
    '',
    '',
  ]));

test('returns an empty language for a missing title', () => expect(getPrimaryLanguage(undefined)).toBe(''));

test('falls back to `_id` if a title has no `id`', () => expect(getTitleId({ id: '', _id: 'a' })).toBe('a'));
