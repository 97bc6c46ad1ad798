import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const { ownPreferences, forgetPreferencesRead, refreshPreferences, savePreferences, sendPreferences } =
  await import('./ownPreferences');
const { corvidApi } = await import('@/api/corvidApi');
const { dispatchBoth } = await import('@/context-store/dispatchBoth');
const { preferencesToSave } = await import('@/context-store/preferencesToSave');
const { restoreAppState } = await import('@/context-store/restoreAppState');
const { clearUserData, setLoginSuccessData } = await import('@/store/actions/user');
const { store } = await import('@/store/store');

const PATH = '/auth/data/kx-7';
const film = (_id: string) => ({ _id, content_type: 'movie' });
/** What the server answers when it is asked for the preferences. The lists of people are empty. */
const answer = (given: { status?: number; body?: object; delay?: number }) =>
  server.answer(({ url }) => (url.includes(PATH) ? given : { body: { onboard: [] } }));
/** The genres that the server was told. */
const saved = () =>
  server.heard
    .filter(({ method }) => method === 'PUT')
    .map(({ text }) => (JSON.parse(text) as { genre_pref: string }).genre_pref);
const asked = () => server.heard.filter(({ url }) => url.includes(PATH));

await restoreAppState();
beforeEach(() => {
  server.heard.length = 0;
  forgetPreferencesRead();
  store.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId: 'kx-7' }));
  dispatchBoth('FORGET_OWN_TITLES');
  dispatchBoth('UPDATE_SELECTED_LANGUAGES', [{ _id: 'phone-l', language: 'Hindi' }]);
  dispatchBoth('UPDATE_SELECTED_GENRES', [{ _id: 'phone-g', name: 'Drama' }]);
  const selectedCasts = [{ _id: 'phone-c', name: 'Asha' }];
  dispatchBoth('UPDATE_SELECTED_CASTS', selectedCasts);
  localStorage.setItem('onboardCasts', JSON.stringify({ selectedCasts }));
  dispatchBoth('ONBOARDING_LIKE', film('phone-t'));
});
afterAll(() => server.close());

const genre_pref = [{ _id: 'own-g', name: 'Crime' }];
const ofPhone = { language_pref: 'phone-l', cast_pref: 'phone-c', movie: { movie_likes: 'phone-t' } };

test.each([
  [
    'a whole record',
    { language_pref: [{ _id: 'own-l', language: 'Tamil' }], genre_pref, movie_likes: [film('own-t')] },
    { language_pref: 'own-l', genre_pref: 'own-g', cast_pref: '', movie: { movie_likes: 'own-t' } },
  ],
  ['a record without languages', { genre_pref }, { ...ofPhone, genre_pref: 'own-g' }],
  ['no languages', { genre_pref, language_pref: null }, { ...ofPhone, genre_pref: 'own-g' }],
  ['empty languages', { genre_pref, language_pref: [] }, { ...ofPhone, genre_pref: 'own-g' }],
  ['an empty record', { isOnboarded: true }, { ...ofPhone, genre_pref: 'phone-g' }],
])('%s in the answer restores what it has', async (_what, record, saved) => {
  answer({ body: { data: [record] } });
  expect(await ownPreferences()).toBe(true);
  expect(await preferencesToSave()).toMatchObject(saved);
});

test('preferences that cannot be had are asked for again, and those that have been read are not', async () => {
  answer({ status: 503 });
  expect(await ownPreferences()).toBe(false);
  answer({ body: { data: [] } });
  expect(await Promise.all([ownPreferences(), ownPreferences()])).toEqual([true, true]);
  expect(await ownPreferences()).toBe(true);
  expect(asked()).toHaveLength(2);
});

test('what another device has changed comes, but over no choice that the server does not have', async () => {
  const own = { language_pref: [{ _id: 'own-l', language: 'Tamil' }], genre_pref };
  const withGenre = (_id: string, delay = 0) =>
    answer({ body: { data: [{ ...own, genre_pref: [{ _id, name: _id }] }] }, delay });
  const choose = (_id: string) => dispatchBoth('UPDATE_SELECTED_GENRES', [{ _id, name: _id }]);
  const afterReturn = async () => {
    void refreshPreferences();
    await ownPreferences();
    return (await preferencesToSave()).genre_pref;
  };
  answer({ body: { data: [own] } });
  await ownPreferences();
  withGenre('elsewhere-1');
  expect(await afterReturn()).toBe('elsewhere-1');

  choose('here-1');
  server.answer({ status: 503 });
  await savePreferences();
  withGenre('elsewhere-2');
  expect(await afterReturn()).toBe('here-1');
  await vi.waitFor(() => expect(saved()).toEqual(['here-1', 'here-1']));
  await vi.waitFor(async () => expect(await afterReturn()).toBe('elsewhere-2'));

  // Somebody can choose while the question is under way.
  const before = asked().length;
  withGenre('elsewhere-3', 200);
  void refreshPreferences();
  await vi.waitFor(() => expect(asked()).toHaveLength(before + 1));
  choose('here-2');
  await ownPreferences();
  expect((await preferencesToSave()).genre_pref).toBe('here-2');
  expect(saved()).toHaveLength(2);

  answer({ status: 503 });
  expect(await afterReturn()).toBe('here-2');
  expect(await ownPreferences()).toBe(true);
});

test.each([
  ['had nothing before', async () => {}],
  [
    'has heard of this phone from For You',
    async () => {
      dispatchBoth('UPDATE_SELECTED_LANGUAGES', [{ _id: 'region-l', language: 'Kannada' }]);
      await sendPreferences(corvidApi.captureOnboardUserPreferences);
    },
  ],
])('an account that %s gets what another device chooses', async (_which, visitForYou) => {
  answer({ body: { data: [] } });
  await ownPreferences();
  await visitForYou();
  answer({ body: { data: [{ language_pref: [{ _id: 'own-l', language: 'Tamil' }], genre_pref }] } });
  await refreshPreferences();
  expect(await preferencesToSave()).toMatchObject({ language_pref: 'own-l', genre_pref: 'own-g' });
});

test('a choice that the server misses goes there again, also when it has just heard of the one before', async () => {
  answer({ body: { data: [{ language_pref: [{ _id: 'own-l', language: 'Tamil' }], genre_pref }] } });
  await ownPreferences();
  const choose = (_id: string) => {
    dispatchBoth('UPDATE_SELECTED_GENRES', [{ _id, name: _id }]);
    return savePreferences();
  };
  server.answer(() => ({ delay: 200 }));
  const first = choose('first');
  await vi.waitFor(() => expect(saved()).toEqual(['first']));
  server.answer(() => ({ status: 503 }));
  const second = choose('second');
  await first;
  // A slow request would replace what has come after it.
  expect(saved()).toEqual(['first']);
  await second;
  server.answer(() => ({}));
  await refreshPreferences();
  expect(saved()).toEqual(['first', 'second', 'second']);
});

test('what another device has chosen meanwhile is saved along with a choice', async () => {
  const languages = { language_pref: [{ _id: 'own-l', language: 'Tamil' }] };
  answer({ body: { data: [{ ...languages, genre_pref }] } });
  await ownPreferences();
  answer({ body: { data: [{ ...languages, genre_pref: [{ _id: 'elsewhere', name: 'Horror' }] }] } });
  // The app has been in front all the time.
  const later = Date.now() + 10 * 60_000;
  vi.spyOn(Date, 'now').mockReturnValue(later);
  await ownPreferences();
  dispatchBoth('UPDATE_SELECTED_CASTS', []);
  await savePreferences();
  expect(saved()).toEqual(['elsewhere']);
  vi.mocked(Date.now).mockRestore();
});

test('nobody saves for somebody who has gone while the preferences were read again', async () => {
  const record = { language_pref: [{ _id: 'own-l', language: 'Tamil' }], genre_pref };
  answer({ body: { data: [record] } });
  await ownPreferences();
  answer({ body: { data: [record] }, delay: 100 });
  void refreshPreferences();
  const isReady = ownPreferences();
  const saving = savePreferences();
  await vi.waitFor(() => expect(asked()).toHaveLength(2));
  forgetPreferencesRead();
  store.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId: 'kx-8' }));
  expect(await isReady).toBe(false);
  await saving;
  expect(saved()).toEqual([]);
});

test('a guest has no others', async () => {
  store.dispatch(clearUserData());
  expect(await ownPreferences()).toBe(true);
  expect(asked()).toEqual([]);
});

test('what the phone cannot read at the start is asked for, whatever it has noted', async () => {
  localStorage.setItem('preferencesReadFor', JSON.stringify({ userId: 'kx-7' }));
  vi.resetModules();
  const { storage } = await import('@/platform/storage');
  vi.spyOn(storage, 'getMany').mockRejectedValue(new Error('no storage'));
  const [later, { restoreAppState: restore }, { store: newStore }] = await Promise.all([
    import('./ownPreferences'),
    import('@/context-store/restoreAppState'),
    import('@/store/store'),
  ]);
  newStore.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId: 'kx-7' }));
  await restore();
  answer({ body: { data: [{ genre_pref }] } });
  expect(await later.ownPreferences()).toBe(true);
  expect(asked()).toHaveLength(1);
});
