import { afterAll, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { transferGuestTitles, resumeTitleTransfer } = await import('./guestTitles');
const { toggleLike } = await import('./userListChanges');
const { loadUserList, getTitlesInList } = await import('./userLists');
const { forgetUser } = await import('../forgetUser');
const { dispatchBoth } = await import('@/context-store/dispatchBoth');
const { setLoginSuccessData, setUserProfileId } = await import('@/store/actions/user');
const { restoreAppState } = await import('@/context-store/restoreAppState');
const { store } = await import('@/store/store');

const createFilm = (_id: string) => ({ _id, content_type: 'movie' });
const getIds = (name: Parameters<typeof getTitlesInList>[0]) => getTitlesInList(name).map(({ _id }) => _id);

let accountCount = 0;
/** Uses a new ID each time, because the app keeps retrying for a user until another one signs in. */
function signIn() {
  accountCount += 1;
  const userId = `kx-${accountCount}`;
  store.dispatch(setUserProfileId({ userProfileID: userId }));
  store.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId }));
}

/** IDs of the likes on the server, newest first. Adding one fails if it's there already, or while `isFailing`. */
const serverLikes = ['old'];
let isFailing = false;
let failureStatus = 503;
let failureBody: object | undefined;
const EMPTY_LIST = { status: 404, headers: { status: '404', error_message: 'None' } };
server.respondWith(({ method, url, text }) => {
  if (url.includes('get-like'))
    return { body: { result: serverLikes.map((id) => ({ movie_pref: createFilm(id) })) } };
  if (method !== 'POST') return EMPTY_LIST;
  if (isFailing) return { status: failureStatus, body: failureBody };
  if (url.includes('add-like')) {
    const { movie_pref: id } = JSON.parse(text);
    if (serverLikes.includes(id)) return { status: 500 };
    serverLikes.unshift(id);
  }
  return { status: 201, body: {} };
});
afterAll(() => server.close());

test("moves a guest's titles to their account once an outage is over", async () => {
  localStorage.setItem('userProfile', JSON.stringify({ likedMoviesOrShows: [createFilm('a')] }));
  for (const id of ['b', 'c']) dispatchBoth('LIKE_MOVIE', createFilm(id));
  signIn();
  isFailing = true;
  const transfer = transferGuestTitles();
  // Storage is slow, so the app restores its state only after the sign-in.
  await restoreAppState();
  await transfer;
  expect([serverLikes, getIds('liked')]).toEqual([['old'], ['c', 'b', 'a']]);
  // In the meantime, the user opens their profile.
  await loadUserList('liked');
  expect(getIds('liked')).toEqual(['c', 'b', 'a', 'old']);

  isFailing = false;
  await resumeTitleTransfer();
  expect([serverLikes, getIds('liked')]).toEqual([
    ['c', 'b', 'a', 'old'],
    ['c', 'b', 'a', 'old'],
  ]);
  const requestCount = server.requests.length;
  await resumeTitleTransfer();
  expect(server.requests).toHaveLength(requestCount);
});

test("removes the user's titles from the phone when they sign out", async () => {
  signIn();
  await loadUserList('liked');
  expect(getIds('liked')).toContain('old');
  await forgetUser();
  expect(getIds('liked')).toEqual([]);
  await vi.waitFor(() => expect(JSON.stringify(localStorage)).not.toContain('old'));
});

test("restores a guest's unsent titles after a sign-out", async () => {
  dispatchBoth('ADD_TO_WATCHLIST', createFilm('d'));
  signIn();
  isFailing = true;
  await transferGuestTitles();
  await forgetUser();
  expect(getIds('watchlist')).toEqual(['d']);
});

test("doesn't send a guest's like that the user has since removed", async () => {
  for (const id of ['e', 'f']) dispatchBoth('LIKE_MOVIE', createFilm(id));
  signIn();
  isFailing = true;
  await transferGuestTitles();
  await toggleLike(getTitlesInList('liked')[1]);
  expect(getIds('liked')).toEqual(['f']);

  isFailing = false;
  await resumeTitleTransfer();
  expect(serverLikes).not.toContain('e');
  expect(getIds('liked')).toContain('f');
});

test("sends a guest's likes even if the account already has one of them", async () => {
  await forgetUser();
  serverLikes.splice(0, serverLikes.length, 'old');
  for (const id of ['g', 'old', 'h']) dispatchBoth('LIKE_MOVIE', createFilm(id));
  signIn();
  await transferGuestTitles();
  expect(serverLikes).toEqual(['h', 'g', 'old']);
  expect(getIds('liked')).toEqual(['h', 'g', 'old']);
  const requestCount = server.requests.length;
  await resumeTitleTransfer();
  expect(server.requests).toHaveLength(requestCount);
});

test.each([404, 410])("drops a guest's like only if the server keeps responding with %i", async (status) => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const resumeAndCountRequests = async (minutes: number) => {
    vi.setSystemTime(Date.now() + minutes * 60_000);
    await resumeTitleTransfer();
    return server.requests.filter(({ url }) => url.includes('add-like')).length;
  };
  await forgetUser();
  serverLikes.splice(0, serverLikes.length, 'old');
  dispatchBoth('LIKE_MOVIE', createFilm('i'));
  signIn();
  [isFailing, failureStatus] = [true, status];
  await transferGuestTitles();
  expect(getIds('liked')).toEqual(['i', 'old']);
  isFailing = false;
  await resumeAndCountRequests(0);
  expect(serverLikes).toEqual(['i', 'old']);

  await forgetUser();
  dispatchBoth('LIKE_MOVIE', createFilm('gone'));
  signIn();
  isFailing = true;
  await transferGuestTitles();
  // A gateway may return a 404 for up to a minute.
  const earlyRequestCount = await resumeAndCountRequests(0.75);
  const requestCount = await resumeAndCountRequests(2);
  expect(requestCount).toBeGreaterThan(earlyRequestCount);
  expect(await resumeAndCountRequests(2)).toBe(requestCount);
  expect(getIds('liked')).toEqual(['i', 'old']);
  vi.useRealTimers();
});

test("stops sending a guest's like that is refused with status 200, but keeps it on the phone", async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await forgetUser();
  serverLikes.splice(0, serverLikes.length, 'old');
  dispatchBoth('LIKE_MOVIE', createFilm('k'));
  signIn();
  [isFailing, failureStatus, failureBody] = [
    true,
    200,
    { success: false, message: 'This title is no longer available' },
  ];
  server.requests.length = 0;
  await transferGuestTitles();
  for (let round = 1; round <= 3; round += 1) {
    vi.setSystemTime(Date.now() + 2 * 60_000);
    await resumeTitleTransfer();
  }
  // The app sends the like after the sign-in, and once more when a gateway would have recovered.
  expect(server.requests.filter(({ url }) => url.includes('add-like'))).toHaveLength(2);
  expect(getIds('liked')).toEqual(['k', 'old']);
  expect(localStorage.getItem('guestTitles')).toContain('"k"');
  [isFailing, failureBody] = [false, undefined];
  await toggleLike(getTitlesInList('liked')[0]);
  expect(localStorage.getItem('guestTitles')).not.toContain('"k"');
  vi.useRealTimers();
});

test("keeps a guest's like even if the server refuses it for two new accounts", async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await forgetUser();
  dispatchBoth('LIKE_MOVIE', createFilm('j'));
  [isFailing, failureStatus] = [true, 404];
  for (let attempt = 1; attempt <= 2; attempt += 1) {
    signIn();
    await transferGuestTitles();
    await forgetUser();
    expect(getIds('liked')).toEqual(['j']);
    vi.setSystemTime(Date.now() + 5 * 60_000);
  }
  vi.useRealTimers();
});
