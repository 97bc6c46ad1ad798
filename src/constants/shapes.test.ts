import { expect, test } from 'vitest';
import { homeSectionEntry, providerRecord, rankingResponse, pricedPlanRecord, titleRecord } from './records';
import { date, endDate, flag, kind, listOf, number, orNull, parseFromServer, text, webUrl } from './shapes';

test.each([
  ['a number instead of text', text, 1942, '1942'],
  ['a numeric string', number, '4.5', 4.5],
  ['a date with a time', date, '2023-09-04T21:05:00+05:30', '2023-09-04T21:05:00+05:30'],
  ['a date in milliseconds', date, 1693833600000, '2023-09-04T13:20:00.000Z'],
  ['a year', date, 2023, '2023'],
  ['an end date without a time', endDate, '2026-12-29', '2026-12-29T23:59:59'],
  ['an end date with a space before the time', endDate, '2026-12-29 00:00:00', '2026-12-29T23:59:59'],
  ['an end date in milliseconds', endDate, 1798502400000, '2026-12-29T23:59:59'],
  ['an end date at midnight in India', endDate, '2026-12-29T00:00:00+05:30', '2026-12-29T23:59:59'],
  [
    'an end date at midnight in India, sent in UTC',
    endDate,
    '2026-12-28T18:30:00.000Z',
    '2026-12-29T23:59:59',
  ],
  ['an end date with a time', endDate, '2026-12-29T18:29:59.000Z', '2026-12-29T18:29:59.000Z'],
  ['1 as a flag', flag, 1, true],
  ['a capitalised kind', kind, 'Movie', 'movie'],
  ['an inactive service with the status "0"', providerRecord, { status: '0' }, { status: false }],
  ['null in a field that allows it', orNull(text), null, null],
  ['a URL without "https:"', webUrl, ' //cdn.example/a.jpg\n', 'https://cdn.example/a.jpg'],
  ['a list with empty entries', listOf(text), ['a', null, {}, 'b'], ['a', 'b']],
])('parses %s: $3', (_case, shape, value, expected) =>
  expect(parseFromServer<unknown>(shape, value)).toEqual(expected),
);

test.each([
  ['a record instead of text', text, { en: 'Raat Pali' }],
  ['a word instead of a number', number, 'soon'],
  ['an empty string instead of a number', number, ''],
  ['an invalid date', date, '0000-00-00'],
  ['a word instead of a flag', flag, 'maybe'],
  ['a record instead of a list', listOf(text), { 0: 'a' }],
])('rejects %s', (_case, shape, value) => expect(parseFromServer<unknown>(shape, value)).toBeUndefined());

test('drops invalid entries and fields from a ranking, but keeps unknown fields', () => {
  const response = {
    currentPage: '1',
    rank: [
      null,
      'movie',
      { order: 1 },
      { order: 2, movie: null },
      { order: 3, show: { message: 'not found' } },
      {
        order: '4',
        movie: {
          name: 1984,
          strimzo_id: 's1',
          posters: 'none',
          where_to_watch: [null, { provider: null, price: 99 }],
          episodes: [null],
          release_year: null,
          unknown: 'stays',
        },
      },
    ],
  };
  expect(rankingResponse(response)).toEqual({
    currentPage: 1,
    rank: [
      {
        order: 4,
        movie: {
          name: '1984',
          strimzo_id: 's1',
          where_to_watch: [{ price: 99 }],
          episodes: [],
          release_year: null,
          unknown: 'stays',
        },
      },
    ],
  });
});

test.each([
  ['with the price sent as text', { price: '1,799.00', currency_symbol: 'Rs.' }, 1799, '₹'],
  ['without a discount', { price: 1799, plan_discount: null, currency_symbol: 'INR' }, 1799, '₹'],
  [
    'with a discount that has no final price',
    { price: 1799, plan_discount: { actual_price: '₹999', price_after_discount: null } },
    999,
    '₹',
  ],
  [
    'with only a discounted price, in dollars',
    { plan_discount: { price_after_discount: '999.00' }, currency_symbol: 'usd' },
    999,
    '$',
  ],
  ['without a price or currency', {}, 'none', 'none'],
])('parses the price and currency of a plan: %s', (_case, sent, price, symbol) => {
  const { plan_discount, currency_symbol } =
    parseFromServer(pricedPlanRecord, { name: 'Plus', ...sent }) ?? {};
  expect([plan_discount?.price_after_discount ?? 'none', currency_symbol ?? 'none']).toEqual([price, symbol]);
});

test.each([
  ['uses `id` as the ID of a title without `_id`', { id: 7 }, '7'],
  ['uses `id` as the ID of a title if `_id` is null', { id: 'a', _id: null }, 'a'],
  ['prefers `_id` to `id` as the ID of a title', { id: 'a', _id: 'b' }, 'b'],
  ['accepts a title without an ID', { name: 'Kadal' }, 'none'],
])('%s', (_case, sent, id) => {
  expect(parseFromServer(titleRecord, { ...sent })?._id ?? 'none').toBe(id);
  expect(titleRecord({ ...sent })?._id ?? 'none').toBe(id);
});

test('decodes entities in names once, but never in HTML', () => {
  const title = parseFromServer(titleRecord, {
    name: '\tDon&rsquo;t  &amp;lt;\r\n',
    full_synopsis: 'Salt &amp; <b>pepper</b>',
  });
  expect(title).toEqual({ name: 'Don’t &lt;', full_synopsis: 'Salt &amp; <b>pepper</b>' });
  expect(titleRecord(structuredClone(title))).toEqual(title);
});

test.each([
  ['adds missing season numbers to a mini-series', [undefined, null], [1, 1]],
  ['adds missing season numbers to a series with one season', [3, undefined], [3, 3]],
  [
    "doesn't guess missing season numbers in a series with several seasons",
    [1, undefined, 2],
    [1, undefined, 2],
  ],
])('%s', (_case, sent, seasons) => {
  const episodes = sent.map((season_number, index) => ({ _id: String(index), season_number }));
  expect(titleRecord({ name: 'Kadal', episodes })?.episodes?.map((episode) => episode.season_number)).toEqual(
    seasons,
  );
});

test.each([
  ['uses the next page that the server sends', 2, { currentPage: 1, nextPage: 2, lastPage: 4 }],
  [
    'works out the next page from the current and last page numbers',
    2,
    { currentPage: '1', nextPage: null, lastPage: 4 },
  ],
  ['finds no next page after the last one', 'none', { currentPage: 4, nextPage: null, lastPage: 4 }],
  ['finds no next page if the server sends 0 as its number', 'none', { nextPage: 0 }],
  ["doesn't know the next page if the server sends no page numbers", 'unknown', {}],
  ['continues after an empty page if the server sends a next page', 2, { nextPage: 2, rank: [] }],
  ['finds no next page after an empty one without page numbers', 'none', { rank: [] }],
  [
    'finds no next page if the total number of entries is 0',
    'none',
    { nextPage: 2, totalDocuments: 0, rank: [] },
  ],
  [
    'finds no next page if the server sends 0 as the last page',
    'none',
    { nextPage: 2, currentPage: 1, lastPage: 0, rank: [] },
  ],
])('%s', (_case, expected, response) => {
  const { nextPage = 'unknown' } = rankingResponse({ rank: [null, { movie: null }], ...response }) ?? {};
  expect(nextPage === 0 ? 'none' : nextPage).toBe(expected);
});

test.each([
  [
    'treats null instead of a list as an empty page',
    { rank: null, nextPage: null },
    { rank: [], nextPage: 0 },
  ],
  [
    'treats null with an error message as a failure',
    { rank: null, message: 'try later' },
    { message: 'try later' },
  ],
])('%s', (_case, response, expected) => expect(rankingResponse(response)).toEqual(expected));

test('removes repeated titles, but not banners, from a ranking', () => {
  const entries = [
    { movie: { _id: '1' } },
    { banner: { _id: 'b' } },
    { movie: { _id: '1' } },
    { banner: { _id: 'b' } },
  ];
  expect(rankingResponse({ rank: entries })?.rank).toEqual([entries[0], entries[1], entries[3]]);
});

test.each([[null], [[]], ['title'], [7], [{}], [{ message: 'not found' }]])(
  'rejects a value that is not a title: %j',
  (value) => expect(titleRecord(value)).toBeUndefined(),
);

test('parses both titles and ranking entries in a saved section', () => {
  expect(homeSectionEntry({ name: 7 })).toEqual({ name: '7' });
  expect(homeSectionEntry({ movie: { name: 7 } })).toEqual({ movie: { name: '7' } });
  expect(homeSectionEntry({ order: 1 })).toBeUndefined();
});
