import { afterAll, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { takeTitlesAlong, takeTitlesAlongAtLast } = await import('./guestTitles');
const { toggleLike } = await import('./likes');
const { loadOwnList, ownTitles } = await import('./ownLists');
const { forgetUser } = await import('../forgetUser');
const { dispatchBoth } = await import('@/context-store/dispatchBoth');
const { setLoginSuccessData, setUserProfileId } = await import('@/store/actions/user');
const { restoreAppState } = await import('@/context-store/restoreAppState');
const { store } = await import('@/store/store');

const film = (_id: string) => ({ _id, content_type: 'movie' });
const ids = (name: Parameters<typeof ownTitles>[0]) => ownTitles(name).map(({ _id }) => _id);

let accounts = 0;
/** Everybody has an id of their own: the app goes on asking for somebody until another one is here. */
function signIn() {
  accounts += 1;
  const userId = `kx-${accounts}`;
  store.dispatch(setUserProfileId({ userProfileID: userId }));
  store.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId }));
}

/** The account's likes, newest first. It refuses those that it has, and while `isDown` all others, too. */
const likes = ['old'];
let isDown = false;
let refusal = 503;
let said: object | undefined;
const NONE = { status: 404, headers: { status: '404', error_message: 'None' } };
server.answer(({ method, url, text }) => {
  if (url.includes('get-like')) return { body: { result: likes.map((id) => ({ movie_pref: film(id) })) } };
  if (method !== 'POST') return NONE;
  if (isDown) return { status: refusal, body: said };
  if (url.includes('add-like')) {
    const { movie_pref: id } = JSON.parse(text);
    if (likes.includes(id)) return { status: 500 };
    likes.unshift(id);
  }
  return { status: 201, body: {} };
});
afterAll(() => server.close());

test('a guest takes their titles along when they sign in, if need be at a later start', async () => {
  localStorage.setItem('userProfile', JSON.stringify({ likedMoviesOrShows: [film('a')] }));
  for (const id of ['b', 'c']) dispatchBoth('LIKE_MOVIE', film(id));
  signIn();
  isDown = true;
  const taken = takeTitlesAlong();
  // The phone says only now what it keeps.
  await restoreAppState();
  await taken;
  expect([likes, ids('liked')]).toEqual([['old'], ['c', 'b', 'a']]);
  // Somebody looks at their profile meanwhile.
  await loadOwnList('liked');
  expect(ids('liked')).toEqual(['c', 'b', 'a', 'old']);

  isDown = false;
  await takeTitlesAlongAtLast();
  expect([likes, ids('liked')]).toEqual([
    ['c', 'b', 'a', 'old'],
    ['c', 'b', 'a', 'old'],
  ]);
  const heard = server.heard.length;
  await takeTitlesAlongAtLast();
  expect(server.heard).toHaveLength(heard);

  await forgetUser();
  expect(ids('liked')).toEqual([]);
  await vi.waitFor(() => expect(JSON.stringify(localStorage)).not.toContain('old'));
});

test('whoever signs out before the server has their titles still has them as a guest', async () => {
  dispatchBoth('ADD_TO_WATCHLIST', film('d'));
  signIn();
  isDown = true;
  await takeTitlesAlong();
  await forgetUser();
  expect(ids('watchlist')).toEqual(['d']);
});

test('what somebody takes back before the server has their titles stays away', async () => {
  for (const id of ['e', 'f']) dispatchBoth('LIKE_MOVIE', film(id));
  signIn();
  isDown = true;
  await takeTitlesAlong();
  await toggleLike(ownTitles('liked')[1]);
  expect(ids('liked')).toEqual(['f']);

  isDown = false;
  await takeTitlesAlongAtLast();
  expect(likes).not.toContain('e');
  expect(ids('liked')).toContain('f');
});

test('a title that the account has already keeps none of the others away', async () => {
  await forgetUser();
  likes.splice(0, likes.length, 'old');
  for (const id of ['g', 'old', 'h']) dispatchBoth('LIKE_MOVIE', film(id));
  signIn();
  await takeTitlesAlong();
  expect(likes).toEqual(['h', 'g', 'old']);
  expect(ids('liked')).toEqual(['h', 'g', 'old']);
  const heard = server.heard.length;
  await takeTitlesAlongAtLast();
  expect(server.heard).toHaveLength(heard);
});

test.each([404, 410])('only a %i that lasts costs a guest their like, and ends the asking', async (none) => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const goOnAfter = async (minutes: number) => {
    vi.setSystemTime(Date.now() + minutes * 60_000);
    await takeTitlesAlongAtLast();
    return server.heard.filter(({ url }) => url.includes('add-like')).length;
  };
  await forgetUser();
  likes.splice(0, likes.length, 'old');
  dispatchBoth('LIKE_MOVIE', film('i'));
  signIn();
  [isDown, refusal] = [true, none];
  await takeTitlesAlong();
  expect(ids('liked')).toEqual(['i', 'old']);
  isDown = false;
  await goOnAfter(0);
  expect(likes).toEqual(['i', 'old']);

  await forgetUser();
  dispatchBoth('LIKE_MOVIE', film('gone'));
  signIn();
  isDown = true;
  await takeTitlesAlong();
  const askedEarly = await goOnAfter(0.75);
  const asked = await goOnAfter(2);
  expect(asked).toBeGreaterThan(askedEarly);
  expect(await goOnAfter(2)).toBe(asked);
  expect(ids('liked')).toEqual(['i', 'old']);
  vi.useRealTimers();
});

test('a plain "no" costs a guest no like, and ends the asking for this time when it lasts', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await forgetUser();
  likes.splice(0, likes.length, 'old');
  dispatchBoth('LIKE_MOVIE', film('k'));
  signIn();
  [isDown, refusal, said] = [true, 200, { success: false, message: 'This title is no longer available' }];
  server.heard.length = 0;
  await takeTitlesAlong();
  for (let later = 1; later <= 3; later += 1) {
    vi.setSystemTime(Date.now() + 2 * 60_000);
    await takeTitlesAlongAtLast();
  }
  expect(server.heard.filter(({ url }) => url.includes('add-like'))).toHaveLength(2);
  expect(ids('liked')).toEqual(['k', 'old']);
  expect(localStorage.getItem('guestTitles')).toContain('"k"');
  [isDown, said] = [false, undefined];
  await toggleLike(ownTitles('liked')[0]);
  expect(localStorage.getItem('guestTitles')).not.toContain('"k"');
  vi.useRealTimers();
});

test('a title that one new account could not take yet is not refused for the next one', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await forgetUser();
  dispatchBoth('LIKE_MOVIE', film('j'));
  [isDown, refusal] = [true, 404];
  for (let tries = 1; tries <= 2; tries += 1) {
    signIn();
    await takeTitlesAlong();
    await forgetUser();
    expect(ids('liked')).toEqual(['j']);
    vi.setSystemTime(Date.now() + 5 * 60_000);
  }
  vi.useRealTimers();
});
