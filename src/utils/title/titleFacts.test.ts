import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { getPosterURL, getPrimaryLanguage, formatRunTime, formatMatchScore, getTitleId } from './titleFacts';

const posters = ['https://pictures/1.webp', 'https://pictures/2.webp'];
const backdrops = [{ url: 'https://pictures/wide.webp' }];

test.each<[string, TitleRecord | undefined, boolean, string]>([
  ['no title', undefined, false, 'http://'],
  ['an empty record', {}, false, 'http://'],
  ['no posters', { posters: [], backdrops }, true, 'http://'],
  ['posters that are not a list', { posters: {} as string[] }, false, 'https://'],
  ['posters', { posters, backdrops }, false, posters[0]],
  ['a backdrop', { posters, backdrops }, true, backdrops[0].url],
  ['no backdrop', { posters }, true, 'http://'],
])('finds the right image URL, given %s', (_case, title, backdrop, url) =>
  expect(getPosterURL(title, backdrop)).toBe(url),
);

test.each([
  [87.5, '88'],
  [0.4, '0'],
  [0, ''],
  [undefined, ''],
])('formats a match score of %s as "%s"', (score, text) => expect(formatMatchScore(score)).toBe(text));

test('handles missing fields', () => {
  expect(getPrimaryLanguage(undefined)).toBe('');
  expect(getTitleId({ id: '', _id: 'a' })).toBe('a');
  expect(formatRunTime({ runTime: '00:00:00' })).toBe('');
  expect(formatRunTime({ runTime: '02:15:00' })).toBe('02:15');
});
