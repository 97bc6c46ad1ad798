import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getUserPreferencesParams, tasteParams } from '@/store/shared/requestParams';

const hindi = { _id: 'l1', strimzo_id: 'hi', language: 'Hindi' };
const drama = { _id: 'g1', name: 'Drama' };
const title = { _id: 't', strimzo_id: '1', content_type: 'movie' };

async function loadStores() {
  vi.resetModules();
  const [{ store, persistor }, { contextStore }, { dispatchBoth }, restore, choices, ratings] =
    await Promise.all([
      import('@/store/store'),
      import('./contextStore'),
      import('./dispatchBoth'),
      import('./restoreAppState'),
      import('./deviceChoices'),
      import('./deckRatings'),
    ]);
  const preferencesToSave = async () => getUserPreferencesParams(await choices.getDeviceChoices());
  return { store, persistor, contextStore, dispatchBoth, preferencesToSave, ...restore, ...ratings };
}
/** Restarts the app: memory is cleared, but storage stays. */
async function start() {
  const stores = await loadStores();
  // Failed reads are retried a few times.
  await vi.advanceTimersByTimeAsync(2000);
  await stores.persistor.whenRestored;
  return stores;
}
/** Writes follow shortly after the events. */
const written = () => vi.advanceTimersByTimeAsync(200);

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.doUnmock('@/platform/storage');
});

test('starts for the first time with empty lists, and marks the restore as done', async () => {
  const { store, contextStore, restoreAppState } = await start();
  await restoreAppState();
  const { onboardUser, watchlist, userProfile } = contextStore.getState();
  expect(onboardUser).toEqual({ isNonOnboarded: false, isAppStateRetrived: true });
  expect([watchlist.data, userProfile.likedMoviesOrShows]).toEqual([[], []]);
  expect(store.getState().likeMovie.likeorShowMovie).toEqual([]);
});

test('restores chosen preferences after a restart', async () => {
  // A picker dispatches its choice to both stores, then writes it to the device.
  const last = await start();
  last.dispatchBoth('UPDATE_SELECTED_LANGUAGES', [hindi]);
  last.dispatchBoth('UPDATE_SELECTED_GENRES', [drama]);
  for (const key of ['languages', 'onboardGenres'] as const)
    localStorage.setItem(key, JSON.stringify(last.contextStore.getState()[key]));

  const { store, dispatchBoth, restoreAppState, preferencesToSave } = await start();
  const saved = preferencesToSave();
  // The app requests its catalogues first.
  dispatchBoth('INITIATE_FETCH_LANGUAGES');
  dispatchBoth('INITIATE_FETCH_GENRES_LIST');
  await restoreAppState();
  dispatchBoth('FETCH_LANGUAGES_FAILURE', []);
  dispatchBoth('FETCH_GENRES_SUCCESS', []);

  const { languages, onboardGenres } = store.getState().onBoardingReducer;
  expect([languages.selectedLanguages, onboardGenres.selectedGenres]).toEqual([[hindi], [drama]]);
  expect(await saved).toMatchObject({ language_pref: 'l1', genre_pref: 'g1', cast_pref: '' });
});

test("keeps the account's actors when the list of actors fails to load after a sign-in", async () => {
  const { store, dispatchBoth, restoreAppState, preferencesToSave } = await start();
  await restoreAppState();
  dispatchBoth('SYNC_USER_PREFERENCES', { cast_pref: [{ _id: 'p1', name: 'Asha' }] });
  dispatchBoth('FETCH_ONBOARDING_CASTS_FAILURE', []);
  await written();
  expect(store.getState().onBoardingReducer.onboardCasts.selectedCasts).toMatchObject([{ name: 'Asha' }]);
  expect(await preferencesToSave()).toMatchObject({ cast_pref: 'p1' });
});

test('sends the last confirmed choice after a picker was opened and left', async () => {
  const actors = [{ _id: 'p1', name: 'Asha' }];
  localStorage.setItem('onboardCasts', JSON.stringify({ selectedCasts: actors }));
  localStorage.setItem('onboardingMovies', 'true');
  const { dispatchBoth, restoreAppState, preferencesToSave } = await start();
  await restoreAppState();
  dispatchBoth('INITIATE_FETCH_ONBOARDING_CASTS');
  expect(await preferencesToSave()).toMatchObject({ cast_pref: 'p1', movie: { movie_likes: '' } });
});

test('sends all ratings, even from before a restart, and the later one of two', async () => {
  const film = (_id: string) => ({ _id, content_type: 'movie' });
  const last = await start();
  for (const id of ['a', 'b']) last.saveRating('likedMoviesOrShows', film(id));
  last.saveRating('dislikedMoviesOrShows', film('c'));
  await written();

  const { store, dispatchBoth, saveRating, restoreAppState, preferencesToSave } = await start();
  await restoreAppState();
  const taste = () => tasteParams(store.getState().onBoardingReducer);
  expect(taste()).toMatchObject({ movie_liked_ids: 'a,b', movie_unliked_ids: 'c' });
  saveRating('dislikedMoviesOrShows', film('b'));
  dispatchBoth('ONBOARDING_DISLIKE', film('b'));
  expect(taste()).toMatchObject({ movie_liked_ids: 'a', movie_unliked_ids: 'c,b' });
  // Preferences from a sign-in reach the stores shortly before the device.
  dispatchBoth('ONBOARDING_LIKE', film('d'));
  expect(await preferencesToSave()).toMatchObject({ movie: { movie_likes: 'a,d', movie_dislikes: 'c,b' } });
});

test('restores likes, the watchlist and video settings, and does not undo a dislike', async () => {
  const last = await start();
  last.dispatchBoth('LIKE_MOVIE', { ...title });
  last.dispatchBoth('ADD_TO_WATCHLIST', { ...title });
  last.dispatchBoth('ADD_TO_WATCHLIST', { _id: 'u' });
  last.store.dispatch({
    type: 'UPDATE_VIDEO_SETTINGS',
    payload: { section: 'trailers', item: { type: 'WIFI_AND_4G_3G' } },
  });
  await written();
  last.dispatchBoth('DISLIKE_MOVIE', { ...title });
  await written();

  const { store, contextStore, restoreAppState } = await start();
  await restoreAppState();
  const { watchlist, userProfile } = contextStore.getState();
  expect([watchlist.data, userProfile.likedMoviesOrShows]).toEqual([[{ _id: 'u' }], []]);
  expect(store.getState().likeMovie.likeorShowMovie).toMatchObject([{ _id: 't' }]);
  expect(
    store.getState().videoReducer.videoNotifications.data[0].data.map(({ selected }) => selected),
  ).toEqual([false, true]);
});

test('replays a reaction once if the app was closed right after it', async () => {
  const last = await start();
  last.dispatchBoth('LIKE_MOVIE', { _id: 'u' });
  await written();
  last.dispatchBoth('REMOVE_LIKE', { _id: 'u' });
  last.dispatchBoth('LIKE_MOVIE', { ...title });
  last.dispatchBoth('ADD_TO_WATCHLIST', { ...title });
  vi.clearAllTimers();

  for (let starts = 0; starts < 2; starts += 1) {
    const { store, contextStore, restoreAppState } = await start();
    await restoreAppState();
    const { watchlist, userProfile } = contextStore.getState();
    expect(watchlist.data).toMatchObject([{ _id: 't' }]);
    expect(userProfile.likedMoviesOrShows).toMatchObject([{ _id: 't', liked: true }]);
    expect(store.getState().userDataReducer.userData.likedMoviesOrShows).toMatchObject([{ _id: 't' }]);
    await written();
    expect(localStorage.getItem('latestEvents')).toBe('[]');
  }
});

test('marks a feed with changes from other devices, even after a restart', async () => {
  const last = await start();
  last.dispatchBoth('LIKE_MOVIE', { _id: 'unliked elsewhere' });
  last.dispatchBoth('FETCH_USER_LIKES_SUCCESS', { data: [{ _id: 'liked elsewhere' }] });
  await written();

  const { contextStore, dispatchBoth, restoreAppState } = await start();
  await restoreAppState();
  const result = [{ _id: 'unliked elsewhere' }, { _id: 'liked elsewhere' }];
  dispatchBoth('FETCH_RECOMMENDATIONS_SUCCESS', { response: { result } });
  expect(contextStore.getState().recommendations.data.map(({ liked }) => liked)).toEqual([false, true]);
});

test('restores the marks of titles in every stored list', async () => {
  const rows = [
    { ...title, liked: true, hidden: true, addedToWatchList: false },
    { _id: 'u', addedToWatchList: true },
    { _id: 'v' },
  ];
  localStorage.setItem('HOME_WIDGETS', JSON.stringify([{ section: 'widget-7' }]));
  localStorage.setItem('HOME_WIDGETS_widget7', JSON.stringify(rows));
  // Editors have put the banner in two places.
  const banner = { banner: { name: 'Monsoon Offer' } };
  localStorage.setItem('HOME_WIDGETS_slides', JSON.stringify([banner, { movie: title }, banner]));
  const last = await start();
  last.dispatchBoth('ADD_TO_WATCHLIST', { ...title });
  await written();
  last.dispatchBoth('LIKE_MOVIE', { ...title });
  last.dispatchBoth('HIDE_MOVIE', { ...title });
  await written();
  last.dispatchBoth('UNHIDE_MOVIE', { ...title });
  last.dispatchBoth('HIDE_MOVIE', { _id: 'v' });
  await written();

  const { contextStore, restoreAppState, restoreHome } = await start();
  await restoreAppState();
  await restoreHome();
  const { watchlist, userProfile, home } = contextStore.getState();
  expect(watchlist.data).toMatchObject([{ _id: 't', liked: true, hidden: false }]);
  expect(userProfile.likedMoviesOrShows).toMatchObject([{ _id: 't', liked: true, hidden: false }]);
  expect(home.widgets.sections.widget7.data).toEqual([
    { ...title, liked: true, addedToWatchList: true },
    { _id: 'u', liked: false },
    { _id: 'v', liked: false, hidden: true },
  ]);
  expect(home.widgets.sections.slides.data).toMatchObject([banner, { movie: title }, banner]);
});

test('stores hundreds of liked titles in little space, and restores them all', async () => {
  const person = { _id: 'p1', name: 'Asha', full_bio: 'long '.repeat(400) };
  const film = (place: number) => ({
    ...{ _id: `t${place}`, strimzo_id: `s${place}`, name: `Film ${place}`, content_type: 'movie' },
    posters: ['https://pictures/poster.webp'],
    where_to_watch: [{ provider: { name: 'Tarang' }, subscription_type: 'free' }],
    casts: Array.from({ length: 5 }, () => ({ cast: person })),
  });
  const last = await start();
  const films = Array.from({ length: 300 }, (_, place) => film(place));
  // A sign-in brings likes from other devices.
  last.dispatchBoth('SYNC_USER_PREFERENCES', { movie_likes: films });
  for (const liked of films) last.dispatchBoth('LIKE_MOVIE', liked);
  await written();
  for (const key of ['root', 'userProfile', 'onboardingMovies'])
    expect(localStorage.getItem(key)!.length).toBeLessThan(150_000);

  const { store, contextStore, restoreAppState } = await start();
  await restoreAppState();
  const { casts: _casts, ...shown } = film(299);
  for (const profile of [store.getState().userDataReducer.userData, contextStore.getState().userProfile]) {
    expect(profile.likedMoviesOrShows).toHaveLength(300);
    expect(profile.likedMoviesOrShows[0]).toEqual({ ...shown, liked: true });
    expect(profile.actualData).toEqual(profile.likedMoviesOrShows);
  }
});

test.each([
  ['a guest', {}],
  ['somebody who is signed in', { isLogin: true, userId: 'kx-7' }],
])('%s keeps the titles stored by either store', async (_who, person) => {
  const ofRoot = { likedMoviesOrShows: [{ _id: 'u' }, title], hiddenMoviesOrShows: [{ _id: 'v' }] };
  const userDataReducer = JSON.stringify({ userData: { ...person, ...ofRoot } });
  localStorage.setItem('root', JSON.stringify({ userDataReducer }));
  localStorage.setItem('userProfile', JSON.stringify({ likedMoviesOrShows: [title, { _id: 'w' }] }));

  for (let starts = 0; starts < 2; starts += 1) {
    const { store, contextStore, restoreAppState } = await start();
    await restoreAppState();
    const { userData } = store.getState().userDataReducer;
    expect(userData).toMatchObject(person);
    for (const { likedMoviesOrShows, hiddenMoviesOrShows } of [userData, contextStore.getState().userProfile])
      expect([likedMoviesOrShows, hiddenMoviesOrShows].map((list) => list.map(({ _id }) => _id))).toEqual([
        ['u', 't', 'w'],
        ['v'],
      ]);
    await written();
    expect(localStorage.getItem('root')).not.toMatch(/_id|loading/);
  }
});

test('restores the rest when some records are unreadable or in an older form', async () => {
  localStorage.setItem('languages', '{"selectedLanguages": [');
  localStorage.setItem('userProfile', 'null');
  localStorage.setItem('watchlist', JSON.stringify({ data: [null, title] }));
  localStorage.setItem('HOME_WIDGETS', JSON.stringify([null, { section: 'widget-7' }]));
  localStorage.setItem('HOME_WIDGETS_widget7', JSON.stringify([title, { name: {} }]));
  localStorage.setItem('HOME_WIDGETS_widget8', 'oops');
  localStorage.setItem(
    'root',
    JSON.stringify({
      likeMovie: '{oops',
      adsReducer: '{oops',
      userDataReducer: JSON.stringify({ userData: { name: 'Asha' } }),
      userProfileReducer: JSON.stringify({ userInfo: { userProfileID: 7, isPremiumUser: null } }),
    }),
  );

  const { store, contextStore, restoreAppState, restoreHome } = await start();
  await restoreAppState();
  await restoreHome();
  const { watchlist, home, userProfile, onboardUser } = contextStore.getState();
  expect(watchlist).toMatchObject({ data: [title], filteredData: [], nextPage: 0 });
  expect(home.widgets.sections).toMatchObject({ widget7: { data: [title] } });
  expect(userProfile.likedMoviesOrShows).toEqual([]);
  expect(onboardUser.isAppStateRetrived).toBe(true);
  expect(store.getState().userDataReducer.userData).toMatchObject({ name: 'Asha', hiddenMoviesOrShows: [] });
  expect(store.getState().adsReducer.newAdsStatus).toBe('');
  expect(store.getState().likeMovie.likeorShowMovie).toEqual([]);
  const { userInfo } = store.getState().userProfileReducer;
  expect(userInfo).toMatchObject({ userProfileID: '7', isPremiumUser: false });
});

/** Replaces these storage operations from the next start on. */
async function breakStorage(broken: object) {
  const { storage } = await vi.importActual<typeof import('@/platform/storage')>('@/platform/storage');
  vi.doMock('@/platform/storage', () => ({ storage: { ...storage, ...broken } }));
}
const fails = () => Promise.reject(new Error('no storage'));

test('does not overwrite what the device fails to read', async () => {
  const root = JSON.stringify({ adsReducer: JSON.stringify({ newAdsStatus: '{"home":true}' }) });
  const watchlist = JSON.stringify({ data: [title] });
  localStorage.setItem('root', root);
  localStorage.setItem('watchlist', watchlist);
  await breakStorage({ get: fails, getMany: fails });
  const { contextStore, restoreAppState, dispatchBoth } = await start();
  void restoreAppState();
  await vi.advanceTimersByTimeAsync(2000);
  expect(contextStore.getState().onboardUser.isAppStateRetrived).toBe(true);
  dispatchBoth('ADD_TO_WATCHLIST', { _id: 'u' });
  await written();
  expect([localStorage.getItem('root'), localStorage.getItem('watchlist')]).toEqual([root, watchlist]);
});

test.each(['_id', 'id'])('merges changes made during a slow restore with the stored data: %s', async (id) => {
  const [kept, added] = [{ [id]: 't', content_type: 'movie' }, { [id]: 'u' }];
  const settings = (store: Awaited<ReturnType<typeof start>>['store']) =>
    store.getState().videoReducer.videoNotifications;
  const last = await start();
  last.dispatchBoth('ADD_TO_WATCHLIST', { ...kept });
  last.dispatchBoth('LIKE_MOVIE', { ...kept });
  last.store.dispatch({ type: 'ADD_TO_RECENT_HISTORY', payload: { ...kept, type: 'movie' } });
  await written();
  localStorage.setItem('languages', JSON.stringify({ selectedLanguages: [hindi] }));
  localStorage.setItem('onboardGenres', JSON.stringify({ selectedGenres: [drama] }));

  await breakStorage({
    async getMany(keys: string[]) {
      const texts = keys.map((key) => [key, localStorage.getItem(key)]);
      await later();
      return texts;
    },
  });
  const slow = await start();
  const restored = slow.restoreAppState();
  slow.dispatchBoth('ADD_TO_WATCHLIST', { ...added });
  slow.dispatchBoth('LIKE_MOVIE', { ...added });
  slow.store.dispatch({ type: 'ADD_TO_RECENT_HISTORY', payload: { ...added, type: 'movie' } });
  slow.dispatchBoth('UPDATE_SELECTED_LANGUAGES', [{ language: 'Tamil' }]);
  const [{ section_title, data }] = settings(slow.store).data;
  const item = data.find(({ selected }) => !selected)!;
  slow.store.dispatch({ type: 'UPDATE_VIDEO_SETTINGS', payload: { section: section_title, item } });
  const chosen = settings(slow.store);
  await written();
  expect(localStorage.getItem('watchlist')).toContain('"t"');
  await vi.advanceTimersByTimeAsync(4000);
  await restored;
  await written();
  const { languages, onboardGenres } = slow.store.getState().onBoardingReducer;
  expect([languages.selectedLanguages, onboardGenres.selectedGenres]).toEqual([
    [{ language: 'Tamil' }],
    [drama],
  ]);
  expect(settings(slow.store)).toEqual(chosen);

  vi.doUnmock('@/platform/storage');
  const next = await start();
  await next.restoreAppState();
  for (const { contextStore, store } of [slow, next]) {
    const { watchlist, userProfile } = contextStore.getState();
    const { recentHistory } = store.getState().searchResults.searchResults;
    for (const list of [watchlist.data, userProfile.likedMoviesOrShows, recentHistory])
      expect(list).toMatchObject([added, kept]);
  }
});

test.each([
  ['is still reading', () => later()],
  ['refuses to read', fails],
])("does not restore a user's lists if they sign out while the device %s", async (_what, reading) => {
  const root = { userDataReducer: JSON.stringify({ userData: { isLogin: true, userId: 'kx-7' } }) };
  localStorage.setItem('root', JSON.stringify(root));
  localStorage.setItem('watchlist', JSON.stringify({ data: [title] }));
  localStorage.setItem('userProfile', JSON.stringify({ likedMoviesOrShows: [title] }));
  await breakStorage({
    async getMany(keys: string[]) {
      const texts = keys.map((key) => [key, localStorage.getItem(key)]);
      await reading();
      return texts;
    },
  });
  const last = await start();
  const restored = last.restoreAppState();
  if (reading === fails) await vi.advanceTimersByTimeAsync(2000);
  last.store.dispatch({ type: 'CLEAR_USER_DATA' });
  last.dispatchBoth('CLEAR_USER_TITLES');
  await vi.advanceTimersByTimeAsync(4000);
  await restored;
  await written();

  vi.doUnmock('@/platform/storage');
  const next = await start();
  await next.restoreAppState();
  for (const { contextStore, store } of [last, next]) {
    const { watchlist, userProfile } = contextStore.getState();
    const { likedMoviesOrShows } = store.getState().userDataReducer.userData;
    expect([watchlist.data, userProfile.likedMoviesOrShows, likedMoviesOrShows]).toEqual([[], [], []]);
  }
});

const asha = { isLogin: true, userId: 'kx-7', likedMoviesOrShows: [title] };
const signedIn = JSON.stringify({
  userDataReducer: JSON.stringify({ userData: asha }),
  userProfileReducer: JSON.stringify({
    userInfo: { userProfileID: 'kx-7', userInfoStore: '{"userName":"Asha"}' },
  }),
});
const later = () => new Promise((resolve) => setTimeout(resolve, 3500));

test.each([
  ['refuses once', fails, false],
  ['takes longer than the app waits', later, true],
])('keeps the user signed in when the device %s', async (_what, first, isLate) => {
  localStorage.setItem('root', signedIn);
  let isFirst = true;
  await breakStorage({
    async get(key: string) {
      if (isFirst && key === 'root') {
        isFirst = false;
        await first();
      }
      return localStorage.getItem(key);
    },
  });
  const { store, persistor, dispatchBoth } = await loadStores();
  await vi.advanceTimersByTimeAsync(3000);
  expect([persistor.isRestored(), persistor.isRead()]).toEqual([true, !isLate]);
  // The app has requested a guest's plans, and the user has liked a film.
  store.dispatch({ type: 'SET_PREMIUM_USER', payload: { isPremiumUser: false } });
  dispatchBoth('LIKE_MOVIE', { _id: 'u' });
  await vi.advanceTimersByTimeAsync(1000);

  expect(await persistor.whenRead).toBe(true);
  const { userProfileReducer, userDataReducer } = store.getState();
  expect(userProfileReducer.userInfo).toMatchObject({
    userProfileID: 'kx-7',
    userInfoStore: '{"userName":"Asha"}',
  });
  expect(userDataReducer.userData).toMatchObject({ ...asha, likedMoviesOrShows: [{ _id: 'u' }, title] });
  expect(localStorage.getItem('root')).toContain('Asha');
});

test('keeps working when the device is full', async () => {
  await breakStorage({ set: fails, setMany: fails });
  const { store, contextStore, restoreAppState, dispatchBoth } = await start();
  await restoreAppState();
  dispatchBoth('ADD_TO_WATCHLIST', { ...title });
  await written();
  dispatchBoth('ADD_TO_WATCHLIST', { _id: 'u' });
  await written();
  expect(contextStore.getState().watchlist.data).toHaveLength(2);
  expect(store.getState().movieOrShowWatchList.MovieOrShowWatclist).toHaveLength(2);
});

test('starts the app even if the device never responds', async () => {
  const isOpen = vi.fn();
  await breakStorage({ get: () => new Promise(() => {}) });
  const { persistor } = await loadStores();
  void persistor.whenRestored.then(isOpen);
  await vi.advanceTimersByTimeAsync(2500);
  expect(isOpen).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(isOpen).toHaveBeenCalled();
});
