import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { getPosterURL, getPrimaryLanguage, formatRunTime, formatMatchScore, getTitleId } from './titleFacts';

const posters = ['https://pictures/1.webp', 'https://pictures/2.webp'];
const backdrops = [{ url: 'https://pictures/wide.webp' }];

test.each<[string, string, TitleRecord | undefined]>([
  ['a missing title', 'http://', undefined],
  ['an empty record', 'http://', {}],
  ['a title whose posters are not a list', 'https://', { posters: {} as string[] }],
  ['a title with posters', posters[0], { posters, backdrops }],
])('returns the poster URL of %s: %s', (_case, url, title) => expect(getPosterURL(title)).toBe(url));

test.each<[string, string, TitleRecord]>([
  ['a title with a backdrop', backdrops[0].url, { posters, backdrops }],
  ['a title without a backdrop', 'http://', { posters }],
  ['a title without posters', 'http://', { posters: [], backdrops }],
])('returns the backdrop URL of %s: %s', (_case, url, title) => expect(getPosterURL(title, true)).toBe(url));

test.each([
  [87.5, '88'],
  [0.4, '0'],
])('formats the match score %s of a title as "%s"', (score, text) =>
  expect(formatMatchScore(score)).toBe(text),
);

test('formats an unknown match score as an empty string', () =>
  expect([0, undefined].map(formatMatchScore)).toEqual(['', '']));

test.each([
  ['02:15:00', '02:15'],
  ['00:00:00', ''],
  [undefined, ''],
])('formats the runtime %j as %j', (runTime, text) => expect(formatRunTime({ runTime })).toBe(text));

test('returns an empty string as the language of a missing title', () =>
  expect(getPrimaryLanguage(undefined)).toBe(''));

test('falls back to `_id` if a title has no `id`', () => expect(getTitleId({ id: '', _id: 'a' })).toBe('a'));
