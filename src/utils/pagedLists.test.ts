import { expect, test, vi } from 'vitest';
import { fetchFirstEntries, fetchFirstNonEmptyPage, fetchNextEntries, type EntryPage } from './pagedLists';

const createEntry = (_id: number): { _id?: string } => ({ _id: `${_id}` });
const createEntries = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => createEntry(from + index));
const getIds = (list?: readonly { _id?: string }[]) => list?.map(({ _id }) => Number(_id));

type PageRequest = { limit: number; page?: number };
const createServer = (list: object[], maxPageSize = Infinity) => {
  const requests: PageRequest[] = [];
  const fetchPage = async (request: PageRequest): Promise<EntryPage<{ _id?: string }>> => {
    requests.push(request);
    const { page = 1, limit } = request;
    const end = page * Math.min(limit, maxPageSize);
    const start = end - Math.min(limit, maxPageSize);
    return { entries: list.slice(start, end), nextPage: end < list.length ? page + 1 : 0 };
  };
  return { requests, fetchPage };
};

test.each([
  ['no known entries', createEntries(1, 10), [11, 12, 13, 14, 15, 16, 17, 18, 19, 20], 3],
  ['three known entries', createEntries(4, 13), [14, 15, 16, 17, 18, 19, 20], 3],
  ['only known entries', createEntries(11, 20), [21, 22, 23, 24, 25], 0],
])('returns the next new entries when the page has %s', async (_case, knownEntries, expected, nextPage) => {
  const { fetchPage } = createServer(createEntries(1, 25));
  const result = await fetchNextEntries(knownEntries, 2, (page) => fetchPage({ page, limit: 10 }));
  expect([getIds(result?.entries), result?.nextPage]).toEqual([expected, nextPage]);
});

test.each([
  ['the same next page number', () => 2],
  ['a new next page number', (page: number) => page + 1],
  ['no next page number', () => undefined],
])('ends the list when the server repeats all entries and sends %s', async (_case, getNextPage) => {
  const repeat = async (page: number) => ({ entries: createEntries(1, 10), nextPage: getNextPage(page) });
  const page = await fetchNextEntries(createEntries(1, 10), 2, repeat);
  expect(page).toEqual({ entries: [], nextPage: 0 });
});

test('loads the first entries with a single request', async () => {
  const { fetchPage, requests } = createServer(createEntries(1, 50));
  const list = await fetchFirstEntries(20, fetchPage);
  expect(list).toEqual({ entries: createEntries(1, 20), nextPage: 2 });
  expect(requests).toEqual([{ limit: 20 }]);
});

test('loads more pages when the server sends fewer entries than requested', async () => {
  const { fetchPage, requests } = createServer(createEntries(1, 50), 8);
  const list = await fetchFirstEntries(20, fetchPage);
  expect(list).toEqual({ entries: createEntries(1, 24), nextPage: 4 });
  expect(requests).toEqual([{ limit: 20 }, { limit: 20, page: 2 }, { limit: 20, page: 3 }]);
});

test('loads a short list with a single request', async () => {
  const { fetchPage, requests } = createServer(createEntries(1, 50));
  const list = await fetchFirstEntries(60, fetchPage);
  expect(list).toEqual({ entries: createEntries(1, 50), nextPage: 0 });
  expect(requests).toEqual([{ limit: 60 }]);
});

test.each([
  ['sends no page numbers', undefined],
  ['sends the first entries for every page', 2],
])('loads all 130 entries even if the server %s', async (_case, nextPage) => {
  const fetchPage = async ({ limit }: PageRequest) => ({
    entries: createEntries(1, Math.min(limit, 130)),
    nextPage,
  });
  expect(getIds((await fetchFirstEntries(130, fetchPage))?.entries)).toEqual(getIds(createEntries(1, 130)));
});

test('loads page by page when the server refuses to send more than 100 entries', async () => {
  const { fetchPage } = createServer(createEntries(1, 130));
  const list = await fetchFirstEntries(130, async (request) =>
    request.limit > 100 ? undefined : fetchPage(request),
  );
  expect(getIds(list?.entries)).toEqual(getIds(createEntries(1, 130)));
});

test('ends the list when the server starts over from the first page', async () => {
  const knownEntries = createEntries(1, 30);
  const fetchPage = vi.fn(async (page: number) => ({
    entries: knownEntries.slice((page % 3) * 10, (page % 3) * 10 + 10),
    nextPage: page + 1,
  }));
  expect(await fetchNextEntries(knownEntries, 4, fetchPage)).toEqual({ entries: [], nextPage: 0 });
  expect(fetchPage).toHaveBeenCalledTimes(4);
});

test.each([
  ['three empty pages', 5, undefined, 4],
  ['six empty pages if the server sends the last page number', 8, 20, 7],
])('skips %s', async (_case, filledPage, lastPage, requestCount) => {
  const newEntries = createEntries(41, 50);
  const fetchPage = vi.fn(async (page: number) => ({
    entries: page === filledPage ? newEntries : [],
    nextPage: page + 1,
    lastPage,
  }));
  const list = await fetchNextEntries(createEntries(1, 10), 2, fetchPage);
  expect(list).toMatchObject({ entries: newEntries, nextPage: filledPage + 1 });
  expect(fetchPage).toHaveBeenCalledTimes(requestCount);
});

test('ends the list after four empty pages', async () => {
  const fetchPage = vi.fn(async (page: number) => ({ entries: [], nextPage: page + 1 }));
  expect(await fetchNextEntries(createEntries(1, 10), 2, fetchPage)).toEqual({ entries: [], nextPage: 0 });
  expect(fetchPage).toHaveBeenCalledTimes(4);
});

test('returns undefined when a later page fails to load', async () => {
  const fetchPage = async ({ page }: PageRequest) =>
    page ? undefined : { entries: createEntries(1, 5), nextPage: 2 };
  expect(await fetchFirstEntries(10, fetchPage)).toBeUndefined();
});

test('returns an empty list when the first page is empty and the next one fails', async () => {
  const fetchPage = async (page?: number) => (page ? undefined : { entries: [], nextPage: 2 });
  expect(await fetchFirstNonEmptyPage(fetchPage)).toEqual({ entries: [], nextPage: 0 });
});
