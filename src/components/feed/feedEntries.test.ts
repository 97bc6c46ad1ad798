import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { createFeedEntries, isAd, isPromo } from './feedEntries';

const createTitles = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ name: `${index + 1}` }));
const describeFeed = (count: number, pageName: string, isLogin: boolean, isPremiumUser = false) =>
  createFeedEntries(createTitles(count), { pageName, isLogin, isPremiumUser })
    .map((entry) => (isAd(entry) ? `ad ${entry.id}` : isPromo(entry) ? 'promo' : (entry as TitleRecord).name))
    .join(', ');

test.each([
  ['shows no ad after four titles', 4, 'ForYou', true, '1, 2, 3, 4'],
  ['shows an ad after the fifth title', 5, 'ForYou', false, '1, 2, 3, 4, 5, ad 1'],
  ['shows no ads in an empty feed', 0, 'ForYou', false, ''],
  ['shows no ads on the watchlist', 6, 'WatchList', true, '1, 2, 3, 4, 5, 6'],
])('%s', (_case, count, pageName, isLogin, expected) =>
  expect(describeFeed(count, pageName, isLogin)).toBe(expected),
);

test.each([
  [
    'gives guests ads, with a promotion in every third slot',
    false,
    false,
    ['ad 1', 'ad 2', 'promo', 'ad 4', 'ad 5', 'promo', 'ad 1'],
  ],
  ['gives guests with a plan only promotions', false, true, ['promo', 'promo']],
  ['gives signed-in users only ads', true, false, ['ad 1', 'ad 2', 'ad 3', 'ad 4', 'ad 5', 'ad 6', 'ad 1']],
  ['gives signed-in users with a plan neither ads nor promotions', true, true, []],
])('%s', (_case, isLogin, isPremiumUser, extras) =>
  expect(
    describeFeed(35, 'ForYou', isLogin, isPremiumUser)
      .split(', ')
      // The titles' names are numbers.
      .filter((name) => /\D/.test(name)),
  ).toEqual(extras),
);
