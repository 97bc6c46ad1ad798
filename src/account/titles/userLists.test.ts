import { afterAll, beforeEach, expect, test } from 'vitest';
import { startTestServer, type ReceivedRequest } from '@/api/testServer';
import type { TitleRecord } from '@/constants/records';
import type { UserListName } from './userLists';

const server = await startTestServer();
const { loadUserList, toTitles } = await import('./userLists');
const { dispatchBoth } = await import('@/context-store/dispatchBoth');
const { actionDispatch, contextStore } = await import('@/context-store/contextStore');
const { store } = await import('@/store/store');

const createTitle = (number: number): TitleRecord => ({ _id: `t${number}`, strimzo_id: `s${number}` });
const createTitles = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, offset) => createTitle(from + offset));
const getWatchlist = () => contextStore.getState().watchlist.data;
const getLiked = () => store.getState().userDataReducer.userData.likedMoviesOrShows;
const getIds = (list: TitleRecord[]) => list.map(({ _id }) => _id);
const LISTS = {
  watchlist: { endpoint: 'get-watchlist', pageSize: 10, getTitles: getWatchlist },
  liked: { endpoint: 'get-like', pageSize: 40, getTitles: getLiked },
};
const LABELLED_LISTS = [
  ['watchlist titles', 'watchlist'],
  ['liked titles', 'liked'],
] as const;

/** A title that has left the catalogue. */
const removedTitle: TitleRecord = {};

/** The server's lists, keyed by endpoint. `respond` serves them as the content server does. */
const serverLists: Record<string, TitleRecord[]> = {};
/** The most titles that the server sends per request, even if the limit is higher. */
let maxPageSize = Infinity;
/** The server refuses requests with a higher limit. */
let maxAcceptedLimit = Infinity;
let supportsPages = true;
function respond({ url }: ReceivedRequest) {
  const { pathname, searchParams } = new URL(url, 'http://server');
  const list = serverLists[pathname.split('/').at(-1)!] ?? [];
  const limit = Math.min(Number(searchParams.get('limit')), maxPageSize);
  const page = supportsPages ? Number(searchParams.get('page') ?? 1) : 1;
  if (list.length === 0) return { status: 404, headers: { status: '404', error_message: 'None. Yet.' } };
  if (limit > maxAcceptedLimit) return { status: 400 };
  const lastPage = Math.ceil(list.length / limit);
  const result = list
    .slice((page - 1) * limit, page * limit)
    .map((entry) => ({ movie_pref: entry === removedTitle ? null : { ...entry } }));
  return { body: { result, currentPage: page, lastPage, nextPage: page < lastPage ? page + 1 : null } };
}

const loadMore = (name: UserListName) => loadUserList(name, { shouldLoadMore: true });
async function loadToEnd(name: UserListName) {
  let { hasMore } = await loadUserList(name);
  while (hasMore) ({ hasMore } = await loadMore(name));
}
const getRequestedQueries = () => server.requests.map(({ url }) => url.replace(/^.*\?/, ''));

beforeEach(() => {
  Object.assign(serverLists, { 'get-watchlist': [], 'get-like': [], 'get-hidden': [] });
  actionDispatch('FETCH_WATCHLIST_SUCCESS', { data: [] });
  dispatchBoth('FETCH_USER_LIKES_SUCCESS', { data: [] });
  dispatchBoth('FETCH_USER_HIDDENS_SUCCESS', { data: [] });
  server.respondWith(respond);
  server.requests.length = 0;
  maxPageSize = Infinity;
  maxAcceptedLimit = Infinity;
  supportsPages = true;
});
afterAll(() => server.close());

test('reads the title of each entry, and skips those that have left the catalogue', () => {
  const entries = [
    { movie_pref: { _id: 'film' } },
    { movie_pref: { _id: 'film' }, show_pref: null },
    {
      show_pref: { _id: 'show', name: 'Show', seo_url: 'show/1' },
      movie_pref: { _id: 'both', name: 'Film' },
    },
  ];
  expect(toTitles(entries)).toEqual([{ _id: 'film' }, { _id: 'both', name: 'Film', seo_url: 'show/1' }]);
});

test('loads the whole watchlist even if titles are removed between requests', async () => {
  serverLists['get-watchlist'] = createTitles(1, 25);
  expect(await loadUserList('watchlist')).toMatchObject({ hasMore: true });
  await loadMore('watchlist');
  expect(getWatchlist()).toHaveLength(20);

  serverLists['get-watchlist'] = createTitles(3, 25);
  createTitles(1, 2).forEach((removed) => dispatchBoth('REMOVE_FROM_WATCHLIST', removed));
  await loadMore('watchlist');
  expect(await loadMore('watchlist')).toMatchObject({ hasMore: false });
  expect(getIds(getWatchlist())).toEqual(getIds(createTitles(3, 25)));
  // A later visit requests all known titles.
  await loadUserList('watchlist');
  expect(getRequestedQueries()).toEqual([
    'limit=10',
    'limit=10&page=2',
    'limit=10&page=2',
    'limit=10&page=3',
    'limit=30',
  ]);
});

test('loads more liked titles by requesting a longer list', async () => {
  serverLists['get-like'] = createTitles(1, 60);
  expect(await loadUserList('liked')).toMatchObject({ hasMore: true });
  expect(await loadMore('liked')).toMatchObject({ hasMore: false });
  await loadUserList('liked');
  expect([getLiked().length, ...getRequestedQueries()]).toEqual([60, 'limit=40', 'limit=80', 'limit=80']);
});

test('loads the whole list before removing a title that was unliked on another device', async () => {
  serverLists['get-like'] = createTitles(1, 130);
  await loadUserList('liked');
  serverLists['get-like'] = createTitles(2, 130);
  await loadUserList('liked');
  expect(getIds(getLiked())).toEqual(getIds(createTitles(2, 130)));
  expect(getRequestedQueries()).toEqual(['limit=40', 'limit=40', 'limit=80', 'limit=160']);
});

test.each(LABELLED_LISTS)('skips %s that have left the catalogue', async (_titles, name) => {
  const { endpoint, pageSize, getTitles } = LISTS[name];
  // One title is missing on the first page, and all titles on the third.
  serverLists[endpoint] = [
    createTitle(1),
    removedTitle,
    ...createTitles(3, 2 * pageSize),
    ...Array(pageSize).fill(removedTitle),
    ...createTitles(901, 905),
  ];
  const available = serverLists[endpoint].filter((entry) => entry !== removedTitle);
  expect(await loadUserList(name)).toMatchObject({ hasMore: true });
  expect(getTitles()).toHaveLength(pageSize - 1);
  await loadMore(name);
  expect(getTitles().length).toBeGreaterThanOrEqual(2 * pageSize - 1);
  expect(await loadMore(name)).toMatchObject({ hasMore: false });
  expect(getIds(getTitles())).toEqual(getIds(available));
  // A later visit loads them all again.
  await loadUserList(name);
  expect(getIds(getTitles())).toEqual(getIds(available));
});

test.each(LABELLED_LISTS)(
  'loads all %s if the server sends no more than 50 per request',
  async (_titles, name) => {
    const { endpoint, getTitles } = LISTS[name];
    maxPageSize = 50;
    serverLists[endpoint] = createTitles(1, 120);
    await loadToEnd(name);
    expect(getIds(getTitles())).toEqual(getIds(createTitles(1, 120)));
    server.requests.length = 0;
    expect(await loadUserList(name)).toMatchObject({ hasMore: false });
    expect([getTitles().length, server.requests.length]).toEqual([120, 3]);
  },
);

test.each(LABELLED_LISTS)(
  'loads all %s if the server refuses to send more than 100 per request',
  async (_titles, name) => {
    const { endpoint, getTitles } = LISTS[name];
    maxAcceptedLimit = 100;
    serverLists[endpoint] = createTitles(1, 230);
    await loadToEnd(name);
    expect(getIds(getTitles())).toEqual(getIds(createTitles(1, 230)));
    // Another device has added one.
    serverLists[endpoint] = createTitles(0, 230);
    server.requests.length = 0;
    await loadUserList(name);
    expect(getIds(getTitles())).toEqual(getIds(createTitles(0, 230)));
    expect(getRequestedQueries().slice(1)).toEqual(['limit=100', 'limit=100&page=2', 'limit=100&page=3']);
  },
);

test('loads the whole list from a server that ignores page numbers', async () => {
  supportsPages = false;
  serverLists['get-like'] = createTitles(1, 230);
  await loadToEnd('liked');
  expect(getIds(getLiked())).toEqual(getIds(createTitles(1, 230)));
  await loadUserList('liked');
  expect(getIds(getLiked())).toEqual(getIds(createTitles(1, 230)));
});

test.each([
  ['in the middle', [createTitles(1, 10), [], createTitles(11, 13)], 13],
  ['at the beginning', [[], createTitles(1, 10)], 10],
  ['at the end', [createTitles(1, 10)], 10],
])('skips empty pages %s of a list', async (_case, pages, count) => {
  server.respondWith(({ url }) => {
    const page = Number(/page=(\d+)/.exec(url)?.[1] ?? 1);
    return {
      body: { result: (pages[page - 1] ?? []).map((movie_pref) => ({ movie_pref })), nextPage: page + 1 },
    };
  });
  await loadToEnd('watchlist');
  expect(getWatchlist()).toHaveLength(count);
  expect(server.requests.length).toBeLessThan(30);
});

test('loads all titles even if a page has fewer than requested', async () => {
  serverLists['get-watchlist'] = createTitles(1, 60);
  await loadUserList('watchlist');
  // The first title has left the catalogue, so the server sends one title fewer than requested.
  server.respondWith((request) => {
    const response = respond(request);
    const result = response.body?.result.filter(({ movie_pref }) => movie_pref?._id !== 't1');
    return { ...response, body: { ...response.body, result } };
  });
  await loadUserList('watchlist');
  expect(getIds(getWatchlist())).toEqual(getIds(createTitles(2, 60)));
});

test.each(LABELLED_LISTS)('shows %s only once if the server repeats them', async (_titles, name) => {
  const { endpoint, pageSize, getTitles } = LISTS[name];
  serverLists[endpoint] = [
    createTitle(1),
    ...createTitles(1, pageSize),
    createTitle(2),
    ...createTitles(pageSize + 1, pageSize + 5),
  ];
  await loadUserList(name);
  expect(getTitles()).toHaveLength(pageSize - 1);
  expect(await loadMore(name)).toMatchObject({ hasMore: false });
  expect(getIds(getTitles())).toEqual(getIds(createTitles(1, pageSize + 5)));
});

const getFixedPaging = () => ({ currentPage: 1, nextPage: 2, lastPage: 9 });
const getAdvancingPaging = (page: number) => ({ nextPage: page + 1 });
test.each([
  ['watchlist titles', 'always sends the first page', 'watchlist', getFixedPaging],
  ['liked titles', 'always sends the first page', 'liked', getFixedPaging],
  ['watchlist titles', 'repeats them on every page', 'watchlist', getAdvancingPaging],
  ['liked titles', 'repeats them on every page', 'liked', getAdvancingPaging],
] as const)('stops loading %s if the server %s', async (_titles, _case, name, getPaging) => {
  const result = createTitles(1, LISTS[name].pageSize).map((entry) => ({ movie_pref: entry }));
  server.respondWith(({ url }) => ({
    body: { result, ...getPaging(Number(/page=(\d+)/.exec(url)?.[1] ?? 1)) },
  }));
  await loadUserList(name);
  expect(await loadMore(name)).toMatchObject({ hasMore: false });
});

test('unhides a title only if the user has unhidden it on another device', async () => {
  const getFeed = () => contextStore.getState().recommendations.data;
  const result = [createTitle(1), createTitle(2), createTitle(40)];
  actionDispatch('FETCH_RECOMMENDATIONS_SUCCESS', { response: { result } as object });
  serverLists['get-hidden'] = createTitles(1, 40);
  await loadUserList('hidden');
  expect(getFeed().map(({ hidden }) => hidden)).toEqual([true, true, true]);
  // Two new titles push the last ones off the first page.
  serverLists['get-hidden'] = [...createTitles(41, 42), ...createTitles(2, 40)];
  await loadUserList('hidden');
  expect(getFeed().map(({ hidden }) => hidden)).toEqual([false, true, true]);
});

test.each([
  ['clears a list if the server says that it is empty', undefined, { message: 'None. Yet.' }, 0],
  ['keeps a list after a 404 without a message', { status: 404 }, { hasFailed: true }, 1],
  ['clears a list if the server sends no content', { status: 204 }, { hasMore: false }, 0],
  ['keeps a list after a server error', { status: 500 }, { hasFailed: true }, 1],
  [
    "keeps a list if the response doesn't contain one",
    { body: { message: 'Back soon' } },
    { hasFailed: true },
    1,
  ],
  ['keeps a list if the connection is lost', { drop: true }, { hasFailed: true }, 1],
])('%s', async (_case, response, result, titleCount) => {
  dispatchBoth('FETCH_USER_HIDDENS_SUCCESS', { data: [createTitle(1)] });
  if (response) server.respondWith(response);
  expect(await loadUserList('hidden')).toMatchObject(result);
  expect(store.getState().userDataReducer.userData.hiddenMoviesOrShows).toHaveLength(titleCount);
});

test('marks a title as liked, hidden and on the watchlist if it is on all three lists', async () => {
  Object.assign(serverLists, {
    'get-watchlist': createTitles(1, 2),
    'get-like': createTitles(2, 3),
    'get-hidden': createTitles(2, 2),
  });
  await loadUserList('watchlist');
  await loadUserList('liked');
  await loadUserList('hidden');
  const allFlags = { liked: true, hidden: true, addedToWatchList: true };
  expect([getWatchlist()[1], getLiked()[0]]).toMatchObject([allFlags, allFlags]);
  expect([getWatchlist()[0].liked, getLiked()[1].addedToWatchList]).toEqual([false, false]);
});

test('reloads a list if the user changes it before the response arrives', async () => {
  serverLists['get-like'] = createTitles(1, 3);
  dispatchBoth('FETCH_USER_LIKES_SUCCESS', { data: createTitles(1, 3) });
  server.respondWith((request) => {
    const staleResponse = respond(request);
    if (server.requests.length === 1) {
      serverLists['get-like'] = createTitles(2, 3);
      dispatchBoth('REMOVE_LIKE', createTitle(1));
    }
    return staleResponse;
  });
  await loadUserList('liked');
  expect(getIds(getLiked())).toEqual(['t2', 't3']);
});
