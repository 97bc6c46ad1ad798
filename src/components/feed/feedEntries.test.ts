import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { feedEntries, isAd, isPromo } from './feedEntries';

const titles = (count: number) => Array.from({ length: count }, (_, place) => ({ name: `${place + 1}` }));
const written = (count: number, pageName: string, isLogin: boolean) =>
  feedEntries(titles(count), { pageName, isLogin })
    .map((entry) => (isAd(entry) ? `ad ${entry.id}` : isPromo(entry) ? 'promo' : (entry as TitleRecord).name))
    .join(', ');

test.each([
  ['four titles are too few for an ad', 4, 'ForYou', true, '1, 2, 3, 4'],
  ['an ad follows the fifth', 5, 'ForYou', false, '1, 2, 3, 4, 5, ad 1'],
  ['an empty feed has no ads', 0, 'ForYou', false, ''],
  ['other lists have none', 6, 'WatchList', true, '1, 2, 3, 4, 5, 6'],
])('%s', (_rule, count, pageName, isLogin, expected) =>
  expect(written(count, pageName, isLogin)).toBe(expected),
);

test.each([
  ['a guest', false, ['ad 1', 'ad 2', 'promo', 'ad 4', 'ad 5', 'promo', 'ad 1']],
  ['somebody signed in', true, ['ad 1', 'ad 2', 'ad 3', 'ad 4', 'ad 5', 'ad 6', 'ad 1']],
])('what stands between the titles of %s', (_who, isLogin, extras) =>
  expect(
    written(35, 'ForYou', isLogin)
      .split(', ')
      .filter((name) => /\D/.test(name)),
  ).toEqual(extras),
);
