import { expect, test } from 'vitest';
import type { WhereToWatchEntry } from '@/constants/records';
import {
  getFirstServiceName,
  getProviders,
  getProvidersLogoUrl,
  isFreeOnYouTube,
  isUpcoming,
  paidOrFree,
  getPartnerShowing,
  findOnPageVideo,
  sortProvidersByUserPreference,
} from './showings';

const showing = (name: string, fields: WhereToWatchEntry = {}): WhereToWatchEntry => ({
  provider: { name, status: true },
  ...fields,
});
const joinNames = (showings: WhereToWatchEntry[]) => showings.map(({ provider }) => provider?.name).join('');

test('returns only active services with a name or a logo', () => {
  const nameless = { provider: { name: '', logo_url: 'logo', status: 1 } };
  const title = {
    where_to_watch: [
      {},
      showing('Gone', { provider: { name: 'Gone', status: 0 } }),
      nameless,
      showing('Tarang'),
    ],
  };
  expect(getProviders(title)).toEqual([showing('Tarang')]);
  expect(getProvidersLogoUrl(title)).toEqual([nameless]);
  expect(getProviders(undefined)).toEqual([]);
  expect(getFirstServiceName(title)).toBe('Tarang');
  expect(getFirstServiceName({ where_to_watch: [{ provider: { name: 'ZEE5' } }] })).toBe('ZEE5');
});

test('lists a service with two qualities twice only if the prices differ', () => {
  const [sd, hd, expensive] = ['₹99', '₹99', '₹149'].map((price) => showing('Tarang', { price }));
  expect(getProviders({ where_to_watch: [sd, hd, expensive] })).toEqual([sd, expensive]);
});

test.each([
  ['ACE', 'ECABD'],
  ['ace', 'ECABD'],
  ['X', 'ABCDE'],
  ['', 'ABCDE'],
])('moves the chosen services %s to the front: %s', (chosen, order) => {
  const showings = [...'ABCDE'].map((name) => showing(name));
  const services = [...chosen].map((provider) => ({ provider }));
  expect(joinNames(sortProvidersByUserPreference(showings, [{}, ...services]))).toBe(order);
  expect(joinNames(showings)).toBe('ABCDE');
});

const free = { subscription_type: 'free' };
const paid = { subscription_type: 'subscription' };

test.each([
  ['no showings', [], 'free', false],
  ['a subscription as the first showing', [showing('Tarang', paid), showing('YouTube', free)], 'paid', true],
  ['a free showing on "Youtube"', [showing('Youtube', free)], 'free', true],
  ['a rental on YouTube', [showing('YouTube', { subscription_type: 'rent' })], 'free', false],
  ['a free showing elsewhere', [{ ...free }, showing('Tarang', free)], 'free', false],
] as const)('finds out whether a title with %s is free', (_showings, showings, price, isOnYouTube) => {
  const title = { where_to_watch: [...showings] };
  expect(paidOrFree(title)).toBe(price);
  expect(isFreeOnYouTube(title)).toBe(isOnYouTube);
});

const VIDEO = 'https://youtu.be/abcdefghijk';
const LIST = 'https://www.youtube.com/playlist?list=PLabcdefghijk';
test.each([
  ['a film', [showing('YouTube', { ...free, movie_url: VIDEO })], 0],
  ['a series', [showing('Tarang'), showing('YouTube', { ...free, show_url: VIDEO })], 1],
  [
    'a film that is also available as a playlist',
    [LIST, VIDEO].map((movie_url) => showing('YouTube', { ...free, movie_url })),
    1,
  ],
  ['a playlist', [showing('YouTube', { ...free, show_url: LIST })], undefined],
  ['a rental', [showing('YouTube', { ...paid, movie_url: VIDEO })], undefined],
  [
    "a partner's film",
    [showing('YouTube', { ...free, movie_url: VIDEO }), showing('ZEE5', { partner_title_id: 'z1' })],
    undefined,
  ],
])('finds the free video, if any, for the page of %s', (_title, where_to_watch, index) =>
  expect(findOnPageVideo({ where_to_watch })).toBe(index === undefined ? undefined : where_to_watch[index]),
);

test('finds the first showing with a partner title ID', () => {
  const playable = showing('ZEE5', { partner_title_id: 'z1' });
  const where_to_watch = [showing('Dust', { partner_title_id: '' }), playable, showing('DocuBay')];
  expect(getPartnerShowing({ where_to_watch })).toBe(playable);
});

const NEXT_YEAR = `${new Date().getFullYear() + 1}-06-01`;
test.each([
  ['has no date', [{}, {}], false],
  ['was released', [{ air_date: '2020-01-01' }, {}], false],
  ['comes out next year', [{ air_date: NEXT_YEAR }, {}], true],
  [
    'comes out next year, but is last in the list',
    [2, 1].map((episode_number) => ({
      episode_number,
      air_date: episode_number === 1 ? NEXT_YEAR : undefined,
    })),
    true,
  ],
  [
    'of the second season comes out next year',
    [{ season_number: 2, air_date: NEXT_YEAR }, { season_number: 1 }],
    false,
  ],
])('decides whether a series is upcoming if its first episode %s', (_which, episodes, expected) =>
  expect(isUpcoming({ release_date: NEXT_YEAR, episodes, where_to_watch: [showing('ZEE5')] })).toBe(expected),
);
