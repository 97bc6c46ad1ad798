import { expect, test } from 'vitest';
import { homeSectionEntry, providerRecord, rankingResponse, subscriptionPlan, titleRecord } from './records';
import { date, endDate, flag, kind, listOf, number, orNull, parseFromServer, text, webUrl } from './shapes';

test.each([
  ['a number for a text', text, 1942, '1942'],
  ['a record for a text', text, { en: 'Raat Pali' }, undefined],
  ['a text for a number', number, '4.5', 4.5],
  ['a word for a number', number, 'soon', undefined],
  ['an empty text for a number', number, '', undefined],
  ['a date with its time', date, '2023-09-04T21:05:00+05:30', '2023-09-04T21:05:00+05:30'],
  ['a date in milliseconds', date, 1693833600000, '2023-09-04T13:20:00.000Z'],
  ['a year', date, 2023, '2023'],
  ['a date that cannot be read', date, '0000-00-00', undefined],
  ['the end of a term, as a day', endDate, '2026-12-29', '2026-12-29T23:59:59'],
  ['the end of a term, as a day of a database', endDate, '2026-12-29 00:00:00', '2026-12-29T23:59:59'],
  ['the end of a term, as a day in milliseconds', endDate, 1798502400000, '2026-12-29T23:59:59'],
  ['the end of a term, as a day in India', endDate, '2026-12-29T00:00:00+05:30', '2026-12-29T23:59:59'],
  ['the end of a term, as the same day in UTC', endDate, '2026-12-28T18:30:00.000Z', '2026-12-29T23:59:59'],
  ['the end of a term with its time', endDate, '2026-12-29T18:29:59.000Z', '2026-12-29T18:29:59.000Z'],
  ['1 for a flag', flag, 1, true],
  ['a word for a flag', flag, 'maybe', undefined],
  ['a kind with a capital', kind, 'Movie', 'movie'],
  ['a closed service in PHP', providerRecord, { status: '0' }, { status: false }],
  ['null where it says something', orNull(text), null, null],
  ['a record for a list', listOf(text), { 0: 'a' }, undefined],
  ['an address without "https:"', webUrl, ' //cdn.example/a.jpg\n', 'https://cdn.example/a.jpg'],
  ['gaps in a list', listOf(text), ['a', null, {}, 'b'], ['a', 'b']],
])('%s', (_what, shape, value, expected) => expect(parseFromServer<unknown>(shape, value)).toEqual(expected));

test('drops invalid rows from a ranking and corrects the fields of the others', () => {
  const answer = {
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
  expect(rankingResponse(answer)).toEqual({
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
  [{ price: '1,799.00', currency_symbol: 'Rs.' }, 1799, '₹'],
  [{ price: 1799, plan_discount: null, currency_symbol: 'INR' }, 1799, '₹'],
  [{ price: 1799, plan_discount: { actual_price: '₹999', price_after_discount: null } }, 999, '₹'],
  [{ plan_discount: { price_after_discount: '999.00' }, currency_symbol: 'usd' }, 999, '$'],
  [{}, undefined, undefined],
])('the plan %j costs %d', (sent, price, sign) => {
  const { plan_discount, currency_symbol } =
    parseFromServer(subscriptionPlan, { name: 'Plus', ...sent }) ?? {};
  expect([plan_discount?.price_after_discount, currency_symbol]).toEqual([price, sign]);
});

test.each([
  ['an id alone', { id: 7 }, '7'],
  ['an empty one beside it', { id: 'a', _id: null }, 'a'],
  ['two that differ', { id: 'a', _id: 'b' }, 'b'],
  ['none', { name: 'Kadal' }, undefined],
])('finds the ID of a title with %s, sent or stored', (_what, sent, _id) => {
  expect(parseFromServer(titleRecord, { ...sent })?._id).toBe(_id);
  expect(titleRecord({ ...sent })?._id).toBe(_id);
});

test('decodes a name only once, into a single line, and leaves HTML as it is', () => {
  const title = parseFromServer(titleRecord, {
    name: '\tDon&rsquo;t  &amp;lt;\r\n',
    full_synopsis: 'Salt &amp; <b>pepper</b>',
  });
  expect(title).toEqual({ name: 'Don’t &lt;', full_synopsis: 'Salt &amp; <b>pepper</b>' });
  expect(titleRecord(structuredClone(title))).toEqual(title);
});

test.each([
  ['a mini-series', [undefined, null], [1, 1]],
  ['a series with one season', [3, undefined], [3, 3]],
  ['a series with several', [1, undefined, 2], [1, undefined, 2]],
])('handles episodes without a season in %s', (_which, sent, seasons) => {
  const episodes = sent.map((season_number, place) => ({ _id: String(place), season_number }));
  expect(titleRecord({ name: 'Kadal', episodes })?.episodes?.map((one) => one.season_number)).toEqual(
    seasons,
  );
});

test.each([
  ['a next page', { currentPage: 1, nextPage: 2, lastPage: 4 }, 2],
  ['a last page that is not this one', { currentPage: '1', nextPage: null, lastPage: 4 }, 2],
  ['the last page', { currentPage: 4, nextPage: null, lastPage: 4 }, 0],
  ['no next page', { nextPage: 0 }, 0],
  ['nothing', {}, undefined],
  ['a next page, though this one has no places', { nextPage: 2, rank: [] }, 2],
  ['nothing, and this one has no places', { rank: [] }, 0],
  ['a next page of nothing at all', { nextPage: 2, totalDocuments: 0, rank: [] }, 0],
  ['a next page after no last one', { nextPage: 2, currentPage: 1, lastPage: 0, rank: [] }, 0],
])('follows the server when all entries of a page are empty: %s', (_what, answer, nextPage) =>
  expect(rankingResponse({ rank: [null, { movie: null }], ...answer })?.nextPage).toBe(nextPage),
);

test.each([
  ['an empty page', { rank: null, nextPage: null }, { rank: [], nextPage: 0 }],
  ['a failure', { rank: null, message: 'try later' }, { message: 'try later' }],
])('reads null in place of a list as %s', (_what, answer, expected) =>
  expect(rankingResponse(answer)).toEqual(expected),
);

test('removes repeated titles from a ranking, but not repeated banners', () => {
  const rows = [
    { movie: { _id: '1' } },
    { banner: { _id: 'b' } },
    { movie: { _id: '1' } },
    { banner: { _id: 'b' } },
  ];
  expect(rankingResponse({ rank: rows })?.rank).toEqual([rows[0], rows[1], rows[3]]);
});

test.each([null, [], 'title', 7, {}, { message: 'not found' }])('rejects %j as a title', (value) =>
  expect(titleRecord(value)).toBeUndefined(),
);

test('reads titles and rows from a stored section', () => {
  expect(homeSectionEntry({ name: 7 })).toEqual({ name: '7' });
  expect(homeSectionEntry({ movie: { name: 7 } })).toEqual({ movie: { name: '7' } });
  expect(homeSectionEntry({ order: 1 })).toBeUndefined();
});
