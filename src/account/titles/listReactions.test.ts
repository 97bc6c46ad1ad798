import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import type { TitleRecord } from '@/constants/records';
import * as firebase from '@/platform/measuring/firebaseAnalytics';

vi.mock('@/platform/measuring/firebaseAnalytics', { spy: true });

const server = await startTestServer();
const { listReactions } = await import('./listReactions');
const { addToWatchlist } = await import('./watchlistAndHidden');
const { contextStore } = await import('@/context-store/contextStore');
const { dispatchBoth } = await import('@/context-store/dispatchBoth');
const { store } = await import('@/store/store');
const user = await import('@/store/actions/user');

type List = Parameters<typeof listReactions>[0];

const series = (flags: Partial<TitleRecord> = {}): TitleRecord => ({
  ...{ _id: 'a', id: '7', strimzo_id: 's7', name: 'Kadal', content_type: 'web-series' },
  ...flags,
});
const likedTitles = () => store.getState().userDataReducer.userData.likedMoviesOrShows;
const isEvent = ({ url }: { url: string }) => url.includes('/analytics');
const serverRequests = () =>
  server.requests
    .filter((request) => !isEvent(request))
    .map(({ method, url }) => `${method} ${url.replace(/^.*\/|\?.*$/g, '')}`)
    .sort();
const loggedEvents = () =>
  vi
    .mocked(firebase.logEvent)
    .mock.calls.map(([name, params]) => `${name} ${(params as { eventAction?: string }).eventAction}`);

beforeEach(() => {
  vi.clearAllMocks();
  server.requests.length = 0;
  dispatchBoth('REMOVE_LIKE', series());
  store.dispatch(user.setLoginSuccessData({ loginType: 'kxsso', name: 'Asha', userId: 'kx-7' }));
});
afterAll(() => server.close());

test.each<[List, string, string[]]>([
  ['forYou', 'show_pref', ['show_like ForYou/icon']],
  ['similar', 'show_pref', ['show_like show_like']],
  ['service', 'show_pref', []],
  ['timeToKill', 'show_pref', ['show_like timetokill/icon']],
  ['watchlist', 'sport_pref', ['show_like watchList/icon']],
  ['liked', 'sport_pref', ['show_like profileLike/icon']],
])('sends the ID of a title liked on the list "%s" as %s', async (list, key, events) => {
  server.respondWith({ status: 201, body: {} });
  const title = series();
  const { handleLikeAction } = listReactions(list);
  // The second tap comes before the response.
  await Promise.all([handleLikeAction(title), handleLikeAction(title)]);
  const bodies = server.requests.filter((request) => !isEvent(request)).map(({ text }) => JSON.parse(text));
  expect(bodies).toEqual([{ device_id: expect.any(String), [key]: '7', content_type: 'web-series' }]);
  expect(title.liked).toBe(true);
  expect(likedTitles()).toHaveLength(1);
  expect(loggedEvents()).toEqual(events);
});

test.each([
  ['like', 200, false, true],
  // Another device has already added the like.
  ['like', 409, false, true],
  ['like', 500, false, false],
  ['unlike', 200, true, false],
  ['unlike', 204, true, false],
  ['unlike', 404, true, false],
  ['unlike', 500, true, true],
])('applies only changes that the server accepts: %s (%i)', async (_reaction, status, wasLiked, isLiked) => {
  server.respondWith({ status, body: {} });
  const title = series({ liked: wasLiked });
  if (wasLiked) dispatchBoth('LIKE_MOVIE', title);
  await listReactions('similar').handleLikeAction(title);
  expect(title.liked).toBe(isLiked);
  expect(likedTitles()).toHaveLength(isLiked ? 1 : 0);
});

test.each([
  ['like', { success: false, message: 'Your list is full' }, false, false],
  ['unlike', { status: 401 }, true, true],
  // Another device has already added the like.
  ['like', { status: 409 }, false, true],
  ['unlike', { status: 404 }, true, false],
])('recognizes a refusal in the body of a success: %s, %j', async (_reaction, body, wasLiked, isLiked) => {
  server.respondWith({ body });
  const title = series({ liked: wasLiked });
  if (wasLiked) dispatchBoth('LIKE_MOVIE', title);
  await listReactions('similar').handleLikeAction(title);
  expect(title.liked).toBe(isLiked);
  expect(likedTitles()).toHaveLength(isLiked ? 1 : 0);
});

const BOTH = ['DELETE 7', 'DELETE 7'];
test.each<[List, string[], string[]]>([
  // list, then the requests for a signed-in user, and for a guest
  ['forYou', BOTH, []],
  ['similar', BOTH, []],
  ['service', BOTH, []],
  ['timeToKill', BOTH, []],
  ['watchlist', BOTH, []],
  ['liked', BOTH, BOTH],
])(
  'removes the like when a title is disliked on the list "%s"',
  async (list, expectedRequests, guestRequests) => {
    server.respondWith({ status: 200, body: {} });
    const reactions = listReactions(list);
    const requestsAfter = async (dislike: (title: TitleRecord) => Promise<void>) => {
      const title = series({ liked: true });
      dispatchBoth('LIKE_MOVIE', title);
      server.requests.length = 0;
      await dislike(title);
      expect(title).toMatchObject({ liked: false, disliked: true });
      expect(likedTitles()).toEqual([]);
      return serverRequests();
    };
    expect(await requestsAfter(reactions.handleDisLikeAction)).toEqual(expectedRequests);
    expect(await requestsAfter(reactions.handleCloseInfoCard)).toEqual(expectedRequests);
    store.dispatch({ type: 'ON_SUCCESS_LOGOUT' });
    expect(await requestsAfter(reactions.handleCloseInfoCard)).toEqual(guestRequests);
  },
);

test.each<[string, Partial<TitleRecord>, string[]]>([
  ['saved', { addedToWatchList: true }, BOTH],
  ['neither liked nor saved', {}, []],
])('dislikes a title that is %s', async (_case, flags, expectedRequests) => {
  server.respondWith({ status: 200, body: {} });
  const title = series(flags);
  await listReactions('forYou').handleDisLikeAction(title);
  expect(title.disliked).toBe(true);
  expect(title.addedToWatchList).toBeFalsy();
  expect(serverRequests()).toEqual(expectedRequests);
});

test.each<[string, (title: TitleRecord) => Promise<void>, string[]]>([
  ['like', listReactions('forYou').handleLikeAction, ['DELETE 7', 'POST add-like']],
  ['watchlist request', addToWatchlist, ['DELETE 7', 'POST add-watchlist']],
])('lets a dislike override a %s that is still in flight', async (_case, addTitle, expectedRequests) => {
  server.respondWith({ status: 201, body: {}, delay: 100 });
  const title = series();
  const addition = addTitle(title);
  await listReactions('forYou').handleDisLikeAction(title);
  await addition;
  expect(title).toMatchObject({ liked: false, addedToWatchList: false, disliked: true });
  expect([...(likedTitles() ?? []), ...contextStore.getState().watchlist.data]).toEqual([]);
  expect(serverRequests()).toEqual(expectedRequests);
});

test("keeps a guest's likes on the device", async () => {
  store.dispatch({ type: 'ON_SUCCESS_LOGOUT' });
  const title = series();
  await listReactions('liked').handleLikeAction(title);
  expect([title.liked, likedTitles()?.length, serverRequests()]).toEqual([true, 1, []]);
});
