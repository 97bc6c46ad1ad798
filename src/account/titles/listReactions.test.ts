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

const series = (marks: Partial<TitleRecord> = {}): TitleRecord => ({
  ...{ _id: 'a', id: '7', strimzo_id: 's7', name: 'Kadal', content_type: 'web-series' },
  ...marks,
});
const likedTitles = () => store.getState().userDataReducer.userData.likedMoviesOrShows;
const isEvent = ({ url }: { url: string }) => url.includes('/analytics');
const serverRequests = () =>
  server.heard
    .filter((request) => !isEvent(request))
    .map(({ method, url }) => `${method} ${url.replace(/^.*\/|\?.*$/g, '')}`)
    .sort();
const reported = () =>
  vi
    .mocked(firebase.logEvent)
    .mock.calls.map(([name, params]) => `${name} ${(params as { eventAction?: string }).eventAction}`);

beforeEach(() => {
  vi.clearAllMocks();
  server.heard.length = 0;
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
])('sends a like on the list "%s" with %s', async (list, key, events) => {
  server.respondWith({ status: 201, body: {} });
  const title = series();
  const { handleLikeAction } = listReactions(list);
  // The second tap comes before the answer.
  await Promise.all([handleLikeAction(title), handleLikeAction(title)]);
  const bodies = server.heard.filter((request) => !isEvent(request)).map(({ text }) => JSON.parse(text));
  expect(bodies).toEqual([{ device_id: expect.any(String), [key]: '7', content_type: 'web-series' }]);
  expect(title.liked).toBe(true);
  expect(likedTitles()).toHaveLength(1);
  expect(reported()).toEqual(events);
});

test.each([
  ['like', 200, false, true],
  // Another device was quicker.
  ['like', 409, false, true],
  ['like', 500, false, false],
  ['unlike', 200, true, false],
  ['unlike', 204, true, false],
  ['unlike', 404, true, false],
  ['unlike', 500, true, true],
])('applies a %s only if the server agrees (%i)', async (_wish, status, wasLiked, isLiked) => {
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
  // Another device was quicker.
  ['like', { status: 409 }, false, true],
  ['unlike', { status: 404 }, true, false],
])(
  'understands an answer to a %s that says %j under a good status',
  async (_wish, body, wasLiked, isLiked) => {
    server.respondWith({ body });
    const title = series({ liked: wasLiked });
    if (wasLiked) dispatchBoth('LIKE_MOVIE', title);
    await listReactions('similar').handleLikeAction(title);
    expect(title.liked).toBe(isLiked);
    expect(likedTitles()).toHaveLength(isLiked ? 1 : 0);
  },
);

const BOTH = ['DELETE 7', 'DELETE 7'];
test.each<[List, string[], string[]]>([
  //              what is asked of the server, and what for a guest
  ['forYou', BOTH, []],
  ['similar', BOTH, []],
  ['service', BOTH, []],
  ['timeToKill', BOTH, []],
  ['watchlist', BOTH, []],
  ['liked', BOTH, BOTH],
])('removes the like when a title is disliked on the list "%s"', async (list, wanted, wantedForGuest) => {
  server.respondWith({ status: 200, body: {} });
  const reactions = listReactions(list);
  const asked = async (react: (title: TitleRecord) => Promise<void>) => {
    const title = series({ liked: true });
    dispatchBoth('LIKE_MOVIE', title);
    server.heard.length = 0;
    await react(title);
    expect(title).toMatchObject({ liked: false, disliked: true });
    expect(likedTitles()).toEqual([]);
    return serverRequests();
  };
  expect(await asked(reactions.handleDisLikeAction)).toEqual(wanted);
  expect(await asked(reactions.handleCloseInfoCard)).toEqual(wanted);
  store.dispatch({ type: 'ON_SUCCESS_LOGOUT' });
  expect(await asked(reactions.handleCloseInfoCard)).toEqual(wantedForGuest);
});

test.each<[string, Partial<TitleRecord>, string[]]>([
  ['saved', { addedToWatchList: true }, BOTH],
  ['neither liked nor saved', {}, []],
])('dislikes a title that is %s', async (_what, marks, wanted) => {
  server.respondWith({ status: 200, body: {} });
  const title = series(marks);
  await listReactions('forYou').handleDisLikeAction(title);
  expect(title.disliked).toBe(true);
  expect(title.addedToWatchList).toBeFalsy();
  expect(serverRequests()).toEqual(wanted);
});

test.each<[string, (title: TitleRecord) => Promise<void>, string[]]>([
  ['like', listReactions('forYou').handleLikeAction, ['DELETE 7', 'POST add-like']],
  ['place on the watchlist', addToWatchlist, ['DELETE 7', 'POST add-watchlist']],
])('lets a dislike override a %s that is still in flight', async (_what, add, asked) => {
  server.respondWith({ status: 201, body: {}, delay: 100 });
  const title = series();
  const adding = add(title);
  await listReactions('forYou').handleDisLikeAction(title);
  await adding;
  expect(title).toMatchObject({ liked: false, addedToWatchList: false, disliked: true });
  expect([...(likedTitles() ?? []), ...contextStore.getState().watchlist.data]).toEqual([]);
  expect(serverRequests()).toEqual(asked);
});

test("keeps a guest's likes on the device", async () => {
  store.dispatch({ type: 'ON_SUCCESS_LOGOUT' });
  const title = series();
  await listReactions('liked').handleLikeAction(title);
  expect([title.liked, likedTitles()?.length, serverRequests()]).toEqual([true, 1, []]);
});
