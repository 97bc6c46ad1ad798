import { expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { createFeedEntries, isAd, isPromo } from './feedEntries';

const createTitles = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ name: `${index + 1}` }));
const GUEST = { isLogin: false, isPremiumUser: false };
const describeFeed = (titleCount: number, pageName: string, user = GUEST) =>
  createFeedEntries(createTitles(titleCount), { pageName, ...user })
    .map((entry) => (isAd(entry) ? `ad ${entry.id}` : isPromo(entry) ? 'promo' : (entry as TitleRecord).name))
    .join(', ');

test.each([
  ['shows no ad after four titles', 4, 'ForYou', '1, 2, 3, 4'],
  ['shows an ad after the fifth title', 5, 'ForYou', '1, 2, 3, 4, 5, ad 1'],
  ['shows no ads in an empty feed', 0, 'ForYou', ''],
  ['shows no ads on the watchlist', 6, 'WatchList', '1, 2, 3, 4, 5, 6'],
])('%s', (_case, titleCount, pageName, expected) =>
  expect(describeFeed(titleCount, pageName)).toBe(expected),
);

test.each([
  [
    'shows ads to guests, with a promotion in every third slot',
    GUEST,
    ['ad 1', 'ad 2', 'promo', 'ad 4', 'ad 5', 'promo', 'ad 1'],
  ],
  [
    'shows promotions, but no ads, to guests with a plan',
    { isLogin: false, isPremiumUser: true },
    ['promo', 'promo'],
  ],
  [
    'shows ads, but no promotions, to signed-in users',
    { isLogin: true, isPremiumUser: false },
    ['ad 1', 'ad 2', 'ad 3', 'ad 4', 'ad 5', 'ad 6', 'ad 1'],
  ],
  [
    'shows neither ads nor promotions to signed-in users with a plan',
    { isLogin: true, isPremiumUser: true },
    [],
  ],
])('%s', (_case, user, extras) =>
  expect(
    describeFeed(35, 'ForYou', user)
      .split(', ')
      // The titles' names are just numbers, so this leaves only the ads and promotions.
      .filter((name) => /\D/.test(name)),
  ).toEqual(extras),
);
