import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import type { TitleRecord } from '@/constants/records';
import * as firebase from '@/platform/analytics/firebaseAnalytics';

vi.mock('@/platform/analytics/firebaseAnalytics', { spy: true });

const server = await startTestServer();
const { createReactionHandlers } = await import('./listReactions');
const { toggleLike } = await import('./userListChanges');
const { addToWatchlist } = await import('./watchlistAndHidden');
const { contextStore } = await import('@/context-store/contextStore');
const { dispatchBoth } = await import('@/context-store/dispatchBoth');
const { store } = await import('@/store/store');
const userActions = await import('@/store/actions/user');

type ListName = Parameters<typeof createReactionHandlers>[0];

const createSeries = (flags: Partial<TitleRecord> = {}): TitleRecord => ({
  _id: 'a',
  id: '7',
  strimzo_id: 's7',
  name: 'Kadal',
  content_type: 'web-series',
  ...flags,
});
const getLikedTitles = () => store.getState().userDataReducer.userData.likedMoviesOrShows;
const isAnalyticsRequest = ({ url }: { url: string }) => url.includes('/analytics');
const getServerRequests = () =>
  server.requests
    .filter((request) => !isAnalyticsRequest(request))
    .map(({ method, url }) => `${method} ${url.replace(/^.*\/|\?.*$/g, '')}`)
    .sort();
const getLoggedEvents = () =>
  vi
    .mocked(firebase.logEvent)
    .mock.calls.map(
      ([name, params]) => `${name} with the action ${(params as { eventAction?: string }).eventAction}`,
    );

beforeEach(() => {
  vi.clearAllMocks();
  server.requests.length = 0;
  dispatchBoth('REMOVE_LIKE', createSeries());
  store.dispatch(userActions.setLoginSuccessData({ loginType: 'kxsso', name: 'Asha', userId: 'kx-7' }));
});
afterAll(() => server.close());

/** Taps the like button of a title twice, the second time before the server has responded. */
async function likeWithDoubleTap(list: ListName) {
  server.respondWith({ status: 201, body: {} });
  const title = createSeries();
  const { handleLikeAction } = createReactionHandlers(list);
  await Promise.all([handleLikeAction(title), handleLikeAction(title)]);
  return title;
}

test.each<[ListName, string]>([
  ['forYou', 'show_pref'],
  ['similar', 'show_pref'],
  ['service', 'show_pref'],
  ['timeToKill', 'show_pref'],
  ['watchlist', 'sport_pref'],
  ['liked', 'sport_pref'],
])('a double tap on "Like" in the list "%s" sends one like, with the ID in %s', async (list, idField) => {
  const title = await likeWithDoubleTap(list);
  const bodies = server.requests
    .filter((request) => !isAnalyticsRequest(request))
    .map(({ text }) => JSON.parse(text));
  expect(bodies).toEqual([{ device_id: expect.any(String), [idField]: '7', content_type: 'web-series' }]);
  expect(title.liked).toBe(true);
  expect(getLikedTitles()).toHaveLength(1);
});

test.each<[ListName, string]>([
  ['forYou', 'show_like with the action ForYou/icon'],
  ['similar', 'show_like with the action show_like'],
  ['service', 'no event'],
  ['timeToKill', 'show_like with the action timetokill/icon'],
  ['watchlist', 'show_like with the action watchList/icon'],
  ['liked', 'show_like with the action profileLike/icon'],
])('a like in the list "%s" logs %s', async (list, event) => {
  await likeWithDoubleTap(list);
  expect(getLoggedEvents()).toEqual(event === 'no event' ? [] : [event]);
});

test.each([
  ['adds a like that the server accepts', 200, false, true],
  ['adds a like that another device already added', 409, false, true],
  ["doesn't add a like after a server error", 500, false, false],
  ['removes a like', 200, true, false],
  ['removes a like if the response is empty', 204, true, false],
  ['removes a like that another device already removed', 404, true, false],
  ["doesn't remove a like after a server error", 500, true, true],
])('%s (status %i)', async (_case, status, wasLiked, isLiked) => {
  server.respondWith({ status, body: {} });
  const title = createSeries({ liked: wasLiked });
  if (wasLiked) dispatchBoth('LIKE_MOVIE', title);
  await createReactionHandlers('similar').handleLikeAction(title);
  expect(title.liked).toBe(isLiked);
  expect(getLikedTitles()).toHaveLength(isLiked ? 1 : 0);
});

test.each([
  [
    "doesn't add a like that the server refuses",
    { success: false, message: 'Your list is full' },
    false,
    false,
  ],
  ["doesn't remove a like if the sign-in has expired", { status: 401 }, true, true],
  ['adds a like that another device already added', { status: 409 }, false, true],
  ['removes a like that another device already removed', { status: 404 }, true, false],
])('%s (status 200, with the outcome in the body)', async (_case, body, wasLiked, isLiked) => {
  server.respondWith({ body });
  const title = createSeries({ liked: wasLiked });
  if (wasLiked) dispatchBoth('LIKE_MOVIE', title);
  await createReactionHandlers('similar').handleLikeAction(title);
  expect(title.liked).toBe(isLiked);
  expect(getLikedTitles()).toHaveLength(isLiked ? 1 : 0);
});

const DELETE_FROM_BOTH_LISTS = ['DELETE 7', 'DELETE 7'];

/** Likes a title, dislikes it, and checks that the like is gone. Returns the requests sent for the dislike. */
async function dislikeLikedTitle(dislike: (title: TitleRecord) => Promise<void>) {
  server.respondWith({ status: 200, body: {} });
  const title = createSeries({ liked: true });
  dispatchBoth('LIKE_MOVIE', title);
  server.requests.length = 0;
  await dislike(title);
  expect(title).toMatchObject({ liked: false, disliked: true });
  expect(getLikedTitles()).toEqual([]);
  return getServerRequests();
}

test.each<ListName>(['forYou', 'similar', 'service', 'timeToKill', 'watchlist', 'liked'])(
  'a dislike in the list "%s" removes the title from the likes and the watchlist on the server',
  async (list) => {
    const { handleDisLikeAction, handleCloseInfoCard } = createReactionHandlers(list);
    expect(await dislikeLikedTitle(handleDisLikeAction)).toEqual(DELETE_FROM_BOTH_LISTS);
    expect(await dislikeLikedTitle(handleCloseInfoCard)).toEqual(DELETE_FROM_BOTH_LISTS);
  },
);

test.each<[ListName, string, string[]]>([
  ['forYou', 'only on the device', []],
  ['similar', 'only on the device', []],
  ['service', 'only on the device', []],
  ['timeToKill', 'only on the device', []],
  ['watchlist', 'only on the device', []],
  ['liked', 'on the server, too', DELETE_FROM_BOTH_LISTS],
])('a guest\'s dislike in the list "%s" removes the like %s', async (list, _where, requests) => {
  store.dispatch({ type: 'ON_SUCCESS_LOGOUT' });
  expect(await dislikeLikedTitle(createReactionHandlers(list).handleCloseInfoCard)).toEqual(requests);
});

test.each<[string, Partial<TitleRecord>, string[]]>([
  [
    'removes a disliked title from the watchlist and the likes on the server',
    { addedToWatchList: true },
    DELETE_FROM_BOTH_LISTS,
  ],
  ['sends no request for a disliked title that was neither liked nor on the watchlist', {}, []],
])('%s', async (_case, flags, expectedRequests) => {
  server.respondWith({ status: 200, body: {} });
  const title = createSeries(flags);
  await createReactionHandlers('forYou').handleDisLikeAction(title);
  expect(title.disliked).toBe(true);
  expect(title.addedToWatchList).toBeFalsy();
  expect(getServerRequests()).toEqual(expectedRequests);
});

test.each<[string, (title: TitleRecord) => Promise<void>, string[]]>([
  ['like', createReactionHandlers('forYou').handleLikeAction, ['DELETE 7', 'POST add-like']],
  ['watchlist request', addToWatchlist, ['DELETE 7', 'POST add-watchlist']],
])('lets a dislike override a %s that is still in flight', async (_case, addTitle, expectedRequests) => {
  server.respondWith({ status: 201, body: {}, delay: 100 });
  const title = createSeries();
  const pendingRequest = addTitle(title);
  await createReactionHandlers('forYou').handleDisLikeAction(title);
  await pendingRequest;
  expect(title).toMatchObject({ liked: false, addedToWatchList: false, disliked: true });
  expect([...(getLikedTitles() ?? []), ...contextStore.getState().watchlist.data]).toEqual([]);
  expect(getServerRequests()).toEqual(expectedRequests);
});

test('accepts another like after an unexpected error', async () => {
  server.respondWith({ status: 201, body: {} });
  // The app can't set `liked` in a frozen title.
  await expect(toggleLike(Object.freeze(createSeries()))).rejects.toThrow(TypeError);
  const title = createSeries();
  await toggleLike(title);
  expect(title.liked).toBe(true);
});

test("keeps a guest's likes only on the device", async () => {
  store.dispatch({ type: 'ON_SUCCESS_LOGOUT' });
  const title = createSeries();
  await createReactionHandlers('liked').handleLikeAction(title);
  expect([title.liked, getLikedTitles()?.length, getServerRequests()]).toEqual([true, 1, []]);
});
