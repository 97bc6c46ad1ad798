import { expect, test, vi } from 'vitest';
import { fetchFirstEntries, fetchFirstPage, fetchNextEntries, type EntryPage } from './pagedLists';

const entry = (_id: number): { _id?: string } => ({ _id: `${_id}` });
const entries = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, place) => entry(from + place));
const ids = (list?: readonly { _id?: string }[]) => list?.map(({ _id }) => Number(_id));

type PageRequest = { limit: number; page?: number };
const server = (list: object[], largestPage = Infinity) => {
  const asked: PageRequest[] = [];
  const ask = async (wish: PageRequest): Promise<EntryPage<{ _id?: string }>> => {
    asked.push(wish);
    const { page = 1, limit } = wish;
    const end = page * Math.min(limit, largestPage);
    const start = end - Math.min(limit, largestPage);
    return { entries: list.slice(start, end), nextPage: end < list.length ? page + 1 : 0 };
  };
  return { asked, ask };
};

test.each([
  ['others than before', entries(1, 10), [11, 12, 13, 14, 15, 16, 17, 18, 19, 20], 3],
  ['three that have moved down', entries(4, 13), [14, 15, 16, 17, 18, 19, 20], 3],
  ['only such that have moved down', entries(11, 20), [21, 22, 23, 24, 25], 0],
])('loads only new entries from a next page with %s', async (_which, known, expected, nextPage) => {
  const { ask } = server(entries(1, 25));
  const page = await fetchNextEntries(known, 2, (page) => ask({ page, limit: 10 }));
  expect([ids(page?.entries), page?.nextPage]).toEqual([expected, nextPage]);
});

test.each([
  ['always names the same next page', () => 2],
  ['names one page after the other', (page: number) => page + 1],
  ['names none', () => undefined],
])('ends the list when the server repeats itself and %s', async (_how, after) => {
  const repeat = async (page: number) => ({ entries: entries(1, 10), nextPage: after(page) });
  const page = await fetchNextEntries(entries(1, 10), 2, repeat);
  expect(page).toEqual({ entries: [], nextPage: 0 });
});

test.each([
  ['that sends all it is asked for', Infinity, [{ limit: 20 }], 20, 2],
  ['that sends eight at once', 8, [{ limit: 20 }, { limit: 20, page: 2 }, { limit: 20, page: 3 }], 24, 4],
  ['that has fewer', Infinity, [{ limit: 60 }], 50, 0],
])('loads the first entries from a server %s', async (_which, largestPage, wishes, count, nextPage) => {
  const { ask, asked } = server(entries(1, 50), largestPage);
  const list = await fetchFirstEntries(wishes[0].limit, ask);
  expect([ids(list?.entries), list?.nextPage]).toEqual([ids(entries(1, count)), nextPage]);
  expect(asked).toEqual(wishes);
});

test.each([
  ['names no pages', undefined],
  ['sends the same beginning for every page', 2],
])('loads all 130 entries when the server %s', async (_how, nextPage) => {
  const ask = async ({ limit }: PageRequest) => ({ entries: entries(1, Math.min(limit, 130)), nextPage });
  expect(ids((await fetchFirstEntries(130, ask))?.entries)).toEqual(ids(entries(1, 130)));
});

test('loads page by page when the server refuses to send more than 100 entries', async () => {
  const { ask } = server(entries(1, 130));
  const list = await fetchFirstEntries(130, async (wish) => (wish.limit > 100 ? undefined : ask(wish)));
  expect(ids(list?.entries)).toEqual(ids(entries(1, 130)));
});

test('ends the list when the server starts over', async () => {
  const known = entries(1, 30);
  const ask = vi.fn(async (page: number) => ({
    entries: known.slice((page % 3) * 10, (page % 3) * 10 + 10),
    nextPage: page + 1,
  }));
  expect(await fetchNextEntries(known, 4, ask)).toEqual({ entries: [], nextPage: 0 });
  expect(ask).toHaveBeenCalledTimes(4);
});

test.each([
  ['before the end', { 5: entries(41, 50) }, { entries: entries(41, 50), nextPage: 6 }, 4],
  ['for ever', {}, { entries: [], nextPage: 0 }, 4],
  ['before an end that is named', { 8: entries(41, 50) }, { entries: entries(41, 50), nextPage: 9 }, 7, 20],
])(
  'handles empty pages %s',
  async (_how, pages: Record<number, { _id?: string }[]>, next, requests, lastPage?: number) => {
    const ask = vi.fn(async (page: number) => ({ entries: pages[page] ?? [], nextPage: page + 1, lastPage }));
    expect(await fetchNextEntries(entries(1, 10), 2, ask)).toMatchObject(next);
    expect(ask).toHaveBeenCalledTimes(requests);
  },
);

test('returns nothing when a page fails to load', async () => {
  const ask = async ({ page }: PageRequest) => (page ? undefined : { entries: entries(1, 5), nextPage: 2 });
  expect(await fetchFirstEntries(10, ask)).toBeUndefined();
});

test('finds nothing when the first page is empty and the next one fails', async () => {
  const ask = async (page?: number) => (page ? undefined : { entries: [], nextPage: 2 });
  expect(await fetchFirstPage(ask)).toEqual({ entries: [], nextPage: 0 });
});
