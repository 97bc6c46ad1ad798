import { expect, test } from 'vitest';
import type { WhereToWatchEntry } from '@/constants/records';
import {
  firstServiceName,
  getProviders,
  getProvidersLogoUrl,
  isFreeOnYouTube,
  isUpcoming,
  paidOrFree,
  partnerShowing,
  findOnPageVideo,
  sortProvidersByUserPreference,
} from './showings';

const showing = (name: string, more: WhereToWatchEntry = {}): WhereToWatchEntry => ({
  provider: { name, status: true },
  ...more,
});
const namesOf = (showings: WhereToWatchEntry[]) => showings.map(({ provider }) => provider?.name).join('');

test('offers only active services, by name or by logo', () => {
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
  expect(firstServiceName(title)).toBe('Tarang');
  expect(firstServiceName({ where_to_watch: [{ provider: { name: 'ZEE5' } }] })).toBe('ZEE5');
});

test('lists a service with two qualities twice only if the prices differ', () => {
  const [sd, hd, dearer] = ['₹99', '₹99', '₹149'].map((price) => showing('Tarang', { price }));
  expect(getProviders({ where_to_watch: [sd, hd, dearer] })).toEqual([sd, dearer]);
});

test.each([
  ['ACE', 'ECABD'],
  ['ace', 'ECABD'],
  ['X', 'ABCDE'],
  ['', 'ABCDE'],
])('with %s chosen, sorts the services as %s', (chosen, order) => {
  const showings = [...'ABCDE'].map((name) => showing(name));
  const services = [...chosen].map((provider) => ({ provider }));
  expect(namesOf(sortProvidersByUserPreference(showings, [{}, ...services]))).toBe(order);
  expect(namesOf(showings)).toBe('ABCDE');
});

const free = { subscription_type: 'free' };
const paid = { subscription_type: 'subscription' };

test.each([
  ['nothing', [], 'free', false],
  ['a subscription first', [showing('Tarang', paid), showing('YouTube', free)], 'paid', true],
  ['"Youtube"', [showing('Youtube', free)], 'free', true],
  ['a rental on YouTube', [showing('YouTube', { subscription_type: 'rent' })], 'free', false],
  ['a free showing elsewhere', [{ ...free }, showing('Tarang', free)], 'free', false],
] as const)('finds the price of a title with %s', (_showings, showings, price, onYouTube) => {
  const title = { where_to_watch: [...showings] };
  expect(paidOrFree(title)).toBe(price);
  expect(isFreeOnYouTube(title)).toBe(onYouTube);
});

const VIDEO = 'https://youtu.be/abcdefghijk';
const LIST = 'https://www.youtube.com/playlist?list=PLabcdefghijk';
test.each([
  ['a film', [showing('YouTube', { ...free, movie_url: VIDEO })], 0],
  ['a series', [showing('Tarang'), showing('YouTube', { ...free, show_url: VIDEO })], 1],
  [
    'a film of which a part is a playlist',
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
])('picks the free video for the page of %s, if there is one', (_title, where_to_watch, place) =>
  expect(findOnPageVideo({ where_to_watch })).toBe(place === undefined ? undefined : where_to_watch[place]),
);

test('finds the first showing with a partner title ID', () => {
  const playable = showing('ZEE5', { partner_title_id: 'z1' });
  const where_to_watch = [showing('Dust', { partner_title_id: '' }), playable, showing('DocuBay')];
  expect(partnerShowing({ where_to_watch })).toBe(playable);
});

const NEXT_YEAR = `${new Date().getFullYear() + 1}-06-01`;
test.each([
  ['has no date', [{}, {}], false],
  ['is out', [{ air_date: '2020-01-01' }, {}], false],
  ['is to come', [{ air_date: NEXT_YEAR }, {}], true],
  [
    'is to come, and stands last',
    [2, 1].map((one) => ({ episode_number: one, air_date: one === 1 ? NEXT_YEAR : undefined })),
    true,
  ],
  ['of the next season is to come', [{ season_number: 2, air_date: NEXT_YEAR }, { season_number: 1 }], false],
])('decides whether a series is still to come if its first episode %s: %s', (_which, episodes, expected) =>
  expect(isUpcoming({ release_date: NEXT_YEAR, episodes, where_to_watch: [showing('ZEE5')] })).toBe(expected),
);
