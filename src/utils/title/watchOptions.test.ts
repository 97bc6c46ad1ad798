import { expect, test } from 'vitest';
import type { WhereToWatchEntry } from '@/constants/records';
import {
  getFirstServiceName,
  getProviders,
  getProvidersLogoUrl,
  isFreeOnYouTube,
  isUpcoming,
  getPriceType,
  findActivePartnerOption,
  findEmbeddedVideoOption,
  sortProvidersByUserPreference,
} from './watchOptions';

const createWatchOption = (name: string, fields: WhereToWatchEntry = {}): WhereToWatchEntry => ({
  provider: { name, status: true },
  ...fields,
});
const joinNames = (watchOptions: WhereToWatchEntry[]) =>
  watchOptions.map(({ provider }) => provider?.name).join('');

const NAMELESS = { provider: { name: '', logo_url: 'logo', status: 1 } };
const TITLE = {
  where_to_watch: [
    {},
    createWatchOption('Gone', { provider: { name: 'Gone', status: 0 } }),
    NAMELESS,
    createWatchOption('Tarang'),
  ],
};

test('lists the active services that have a name', () =>
  expect(getProviders(TITLE)).toEqual([createWatchOption('Tarang')]));

test('lists the active services that have a logo', () =>
  expect(getProvidersLogoUrl(TITLE)).toEqual([NAMELESS]));

test('lists no services for a missing title', () => expect(getProviders(undefined)).toEqual([]));

test('finds the name of the first active service', () => expect(getFirstServiceName(TITLE)).toBe('Tarang'));

test('falls back to a service without a status if no service is active', () =>
  expect(getFirstServiceName({ where_to_watch: [{ provider: { name: 'ZEE5' } }] })).toBe('ZEE5'));

test('lists a service once for two qualities, but twice for two prices', () => {
  const [sd, hd, expensive] = ['₹99', '₹99', '₹149'].map((price) => createWatchOption('Tarang', { price }));
  expect(getProviders({ where_to_watch: [sd, hd, expensive] })).toEqual([sd, expensive]);
});

test.each([
  ['A, C and E are chosen', 'ACE', 'ECABD'],
  ['the chosen names are in lower case', 'ace', 'ECABD'],
  ['only another service is chosen', 'X', 'ABCDE'],
  ['none is chosen', '', 'ABCDE'],
])('sorts the services A to E as $2 if %s', (_case, chosen, order) => {
  const watchOptions = [...'ABCDE'].map((name) => createWatchOption(name));
  const services = [...chosen].map((provider) => ({ provider }));
  expect(joinNames(sortProvidersByUserPreference(watchOptions, [{}, ...services]))).toBe(order);
  expect(joinNames(watchOptions)).toBe('ABCDE');
});

const free = { subscription_type: 'free' };
const paid = { subscription_type: 'subscription' };

test.each([
  ['there are no watch options', 'free', []],
  ['the first watch option is free', 'free', [createWatchOption('YouTube', free)]],
  [
    'the first watch option is a rental',
    'free',
    [createWatchOption('YouTube', { subscription_type: 'rent' })],
  ],
  [
    'the first watch option is a subscription',
    'paid',
    [createWatchOption('Tarang', paid), createWatchOption('YouTube', free)],
  ],
])('the price type is $1 if %s', (_case, priceType, where_to_watch) =>
  expect(getPriceType({ where_to_watch })).toBe(priceType),
);

test.each([
  [
    'recognises a title that is free on YouTube',
    [createWatchOption('Tarang', paid), createWatchOption('YouTube', free)],
    true,
  ],
  ['recognises the spelling "Youtube"', [createWatchOption('Youtube', free)], true],
  [
    "doesn't treat a rental on YouTube as free",
    [createWatchOption('YouTube', { subscription_type: 'rent' })],
    false,
  ],
  ['ignores free watch options on other services', [{ ...free }, createWatchOption('Tarang', free)], false],
  ["doesn't treat a title without watch options as free on YouTube", [], false],
])('%s', (_case, where_to_watch, expected) => expect(isFreeOnYouTube({ where_to_watch })).toBe(expected));

const VIDEO = 'https://youtu.be/abcdefghijk';
const PLAYLIST = 'https://www.youtube.com/playlist?list=PLabcdefghijk';
test.each([
  ['a film', [createWatchOption('YouTube', { ...free, movie_url: VIDEO })], 0],
  ['a series', [createWatchOption('Tarang'), createWatchOption('YouTube', { ...free, show_url: VIDEO })], 1],
  [
    'a film that is also available as a playlist',
    [PLAYLIST, VIDEO].map((movie_url) => createWatchOption('YouTube', { ...free, movie_url })),
    1,
  ],
])('finds a free video to embed for %s', (_case, where_to_watch, index) =>
  expect(findEmbeddedVideoOption({ where_to_watch })).toBe(where_to_watch[index]),
);

test.each([
  [
    'a series that is only available as a playlist',
    [createWatchOption('YouTube', { ...free, show_url: PLAYLIST })],
  ],
  ['a film that needs a subscription', [createWatchOption('YouTube', { ...paid, movie_url: VIDEO })]],
  [
    'a film that is also available from a partner',
    [
      createWatchOption('YouTube', { ...free, movie_url: VIDEO }),
      createWatchOption('ZEE5', { partner_title_id: 'z1' }),
    ],
  ],
])('finds no free video to embed for %s', (_case, where_to_watch) =>
  expect(findEmbeddedVideoOption({ where_to_watch })).toBeUndefined(),
);

test('finds the first watch option with a partner title ID', () => {
  const playable = createWatchOption('ZEE5', { partner_title_id: 'z1' });
  const where_to_watch = [
    createWatchOption('Dust', { partner_title_id: '' }),
    playable,
    createWatchOption('DocuBay'),
  ];
  expect(findActivePartnerOption({ where_to_watch })).toBe(playable);
});

const NEXT_YEAR = `${new Date().getFullYear() + 1}-06-01`;
test.each([
  ['is not upcoming if its episodes have no date', [{}, {}], false],
  ['is not upcoming if its first episode was released', [{ air_date: '2020-01-01' }, {}], false],
  ['is upcoming if its first episode comes out next year', [{ air_date: NEXT_YEAR }, {}], true],
  [
    'is upcoming if its first episode comes out next year, even if it is last in the list',
    [2, 1].map((episode_number) => ({
      episode_number,
      air_date: episode_number === 1 ? NEXT_YEAR : undefined,
    })),
    true,
  ],
  [
    'is not upcoming if only its second season comes out next year',
    [{ season_number: 2, air_date: NEXT_YEAR }, { season_number: 1 }],
    false,
  ],
])('a series %s', (_case, episodes, expected) =>
  expect(isUpcoming({ release_date: NEXT_YEAR, episodes, where_to_watch: [createWatchOption('ZEE5')] })).toBe(
    expected,
  ),
);
