import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getUserPreferencesParams, getTasteParams } from '@/store/shared/requestParams';

const savedLanguage = { _id: 'l1', strimzo_id: 'hi', language: 'Hindi' };
const savedGenre = { _id: 'g1', name: 'Drama' };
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
  const getPreferencesToSend = async () => getUserPreferencesParams(await choices.getDeviceChoices());
  return { store, persistor, contextStore, dispatchBoth, getPreferencesToSend, ...restore, ...ratings };
}
/** Starts the app with empty memory. Storage stays as the last run left it. */
async function startApp() {
  const stores = await loadStores();
  // Failed reads are retried a few times.
  await vi.advanceTimersByTimeAsync(2000);
  await stores.persistor.whenReady;
  return stores;
}
/** Changes are written after a short delay. */
const waitForWrites = () => vi.advanceTimersByTimeAsync(200);

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.doUnmock('@/platform/storage');
});

test('starts with empty lists on a new phone', async () => {
  const { store, contextStore, restoreAppState } = await startApp();
  await restoreAppState();
  const { onboardUser, watchlist, userProfile } = contextStore.getState();
  expect(onboardUser).toEqual({ isNonOnboarded: false, isAppStateRetrived: true });
  expect([watchlist.data, userProfile.likedMoviesOrShows]).toEqual([[], []]);
  expect(store.getState().likeMovie.likeorShowMovie).toEqual([]);
});

test("restores the user's languages and genres even if the pickers have no options", async () => {
  // A picker dispatches its choice to both stores, then writes it to the device.
  const previousRun = await startApp();
  previousRun.dispatchBoth('UPDATE_SELECTED_LANGUAGES', [savedLanguage]);
  previousRun.dispatchBoth('UPDATE_SELECTED_GENRES', [savedGenre]);
  for (const key of ['languages', 'onboardGenres'] as const)
    localStorage.setItem(key, JSON.stringify(previousRun.contextStore.getState()[key]));

  const { store, dispatchBoth, restoreAppState, getPreferencesToSend } = await startApp();
  const preferences = getPreferencesToSend();
  // The app starts to load these options before the restore.
  dispatchBoth('INITIATE_FETCH_LANGUAGES');
  dispatchBoth('INITIATE_FETCH_GENRES_LIST');
  await restoreAppState();
  dispatchBoth('FETCH_LANGUAGES_FAILURE', []);
  dispatchBoth('FETCH_GENRES_SUCCESS', []);

  const { languages, onboardGenres } = store.getState().onBoardingReducer;
  expect([languages.selectedLanguages, onboardGenres.selectedGenres]).toEqual([
    [savedLanguage],
    [savedGenre],
  ]);
  expect(await preferences).toMatchObject({ language_pref: 'l1', genre_pref: 'g1', cast_pref: '' });
});

test("keeps the user's favourite actors when the actor picker fails to load", async () => {
  const { store, dispatchBoth, restoreAppState, getPreferencesToSend } = await startApp();
  await restoreAppState();
  dispatchBoth('SYNC_USER_PREFERENCES', { cast_pref: [{ _id: 'p1', name: 'Asha' }] });
  dispatchBoth('FETCH_ONBOARDING_CASTS_FAILURE', []);
  await waitForWrites();
  expect(store.getState().onBoardingReducer.onboardCasts.selectedCasts).toMatchObject([{ name: 'Asha' }]);
  expect(await getPreferencesToSend()).toMatchObject({ cast_pref: 'p1' });
});

test("sends the user's favourite actors while the actor picker is loading", async () => {
  const actors = [{ _id: 'p1', name: 'Asha' }];
  localStorage.setItem('onboardCasts', JSON.stringify({ selectedCasts: actors }));
  // An invalid record counts as a deck without ratings.
  localStorage.setItem('onboardingMovies', 'true');
  const { dispatchBoth, restoreAppState, getPreferencesToSend } = await startApp();
  await restoreAppState();
  dispatchBoth('INITIATE_FETCH_ONBOARDING_CASTS');
  expect(await getPreferencesToSend()).toMatchObject({ cast_pref: 'p1', movie: { movie_likes: '' } });
});

test('sends the latest rating of each title after a restart', async () => {
  const createFilm = (_id: string) => ({ _id, content_type: 'movie' });
  const previousRun = await startApp();
  for (const id of ['a', 'b']) previousRun.saveDeckRating('likedMoviesOrShows', createFilm(id));
  previousRun.saveDeckRating('dislikedMoviesOrShows', createFilm('c'));
  await waitForWrites();

  const { store, dispatchBoth, saveDeckRating, restoreAppState, getPreferencesToSend } = await startApp();
  await restoreAppState();
  const getTaste = () => getTasteParams(store.getState().onBoardingReducer);
  expect(getTaste()).toMatchObject({ movie_liked_ids: 'a,b', movie_unliked_ids: 'c' });
  saveDeckRating('dislikedMoviesOrShows', createFilm('b'));
  dispatchBoth('ONBOARDING_DISLIKE', createFilm('b'));
  expect(getTaste()).toMatchObject({ movie_liked_ids: 'a', movie_unliked_ids: 'c,b' });
  // This rating is only in the stores, not on the device yet.
  dispatchBoth('ONBOARDING_LIKE', createFilm('d'));
  expect(await getPreferencesToSend()).toMatchObject({
    movie: { movie_likes: 'a,d', movie_dislikes: 'c,b' },
  });
});

test('restores the video settings', async () => {
  const previousRun = await startApp();
  previousRun.store.dispatch({
    type: 'UPDATE_VIDEO_SETTINGS',
    payload: { section: 'trailers', item: { type: 'WIFI_AND_4G_3G' } },
  });
  await waitForWrites();

  const { store, restoreAppState } = await startApp();
  await restoreAppState();
  const [trailers] = store.getState().videoReducer.videoNotifications.data;
  expect(trailers.data.map(({ selected }) => selected)).toEqual([false, true]);
});

test('keeps a disliked title off the watchlist and out of the likes after a restart', async () => {
  const previousRun = await startApp();
  previousRun.dispatchBoth('LIKE_MOVIE', { ...title });
  previousRun.dispatchBoth('ADD_TO_WATCHLIST', { ...title });
  previousRun.dispatchBoth('ADD_TO_WATCHLIST', { _id: 'u' });
  await waitForWrites();
  previousRun.dispatchBoth('DISLIKE_MOVIE', { ...title });
  await waitForWrites();

  const { store, contextStore, restoreAppState } = await startApp();
  await restoreAppState();
  const { watchlist, userProfile } = contextStore.getState();
  expect([watchlist.data, userProfile.likedMoviesOrShows]).toEqual([[{ _id: 'u' }], []]);
  // `likeMovie` is a log of all likes, so the disliked title stays in it.
  expect(store.getState().likeMovie.likeorShowMovie).toMatchObject([{ _id: 't' }]);
});

test('keeps likes and watchlist changes made right before the app closes', async () => {
  const previousRun = await startApp();
  previousRun.dispatchBoth('LIKE_MOVIE', { _id: 'u' });
  await waitForWrites();
  previousRun.dispatchBoth('REMOVE_LIKE', { _id: 'u' });
  previousRun.dispatchBoth('LIKE_MOVIE', { ...title });
  previousRun.dispatchBoth('ADD_TO_WATCHLIST', { ...title });
  vi.clearAllTimers(); // The app closes before its delayed saves.

  for (let starts = 0; starts < 2; starts += 1) {
    const { store, contextStore, restoreAppState } = await startApp();
    await restoreAppState();
    const { watchlist, userProfile } = contextStore.getState();
    expect(watchlist.data).toMatchObject([{ _id: 't' }]);
    expect(userProfile.likedMoviesOrShows).toMatchObject([{ _id: 't', liked: true }]);
    expect(store.getState().userDataReducer.userData.likedMoviesOrShows).toMatchObject([{ _id: 't' }]);
    await waitForWrites();
    expect(localStorage.getItem('latestEvents')).toBe('[]');
  }
});

test('keeps likes and unlikes from other devices after a restart', async () => {
  const previousRun = await startApp();
  previousRun.dispatchBoth('LIKE_MOVIE', { _id: 'unliked elsewhere' });
  previousRun.dispatchBoth('FETCH_USER_LIKES_SUCCESS', { data: [{ _id: 'liked elsewhere' }] });
  await waitForWrites();

  const { contextStore, dispatchBoth, restoreAppState } = await startApp();
  await restoreAppState();
  const result = [{ _id: 'unliked elsewhere' }, { _id: 'liked elsewhere' }];
  dispatchBoth('FETCH_RECOMMENDATIONS_SUCCESS', { response: { result } });
  expect(contextStore.getState().recommendations.data.map(({ liked }) => liked)).toEqual([false, true]);
});

test('shows in every restored list which titles are liked, hidden or on the watchlist', async () => {
  const widgetTitles = [
    { ...title, liked: true, hidden: true, addedToWatchList: false },
    { _id: 'u', addedToWatchList: true },
    { _id: 'v' },
  ];
  localStorage.setItem('HOME_WIDGETS', JSON.stringify([{ section: 'widget-7' }]));
  localStorage.setItem('HOME_WIDGETS_widget7', JSON.stringify(widgetTitles));
  // Editors may put the same banner into the list twice.
  const banner = { banner: { name: 'Monsoon Offer' } };
  localStorage.setItem('HOME_WIDGETS_slides', JSON.stringify([banner, { movie: title }, banner]));
  const previousRun = await startApp();
  previousRun.dispatchBoth('ADD_TO_WATCHLIST', { ...title });
  await waitForWrites();
  previousRun.dispatchBoth('LIKE_MOVIE', { ...title });
  previousRun.dispatchBoth('HIDE_MOVIE', { ...title });
  await waitForWrites();
  previousRun.dispatchBoth('UNHIDE_MOVIE', { ...title });
  previousRun.dispatchBoth('HIDE_MOVIE', { _id: 'v' });
  await waitForWrites();

  const { contextStore, restoreAppState, restoreHome } = await startApp();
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

test('saves 300 liked titles in less than 150 kB per record, and restores them all', async () => {
  const person = { _id: 'p1', name: 'Asha', full_bio: 'long '.repeat(400) };
  const createFilm = (index: number) => ({
    ...{ _id: `t${index}`, strimzo_id: `s${index}`, name: `Film ${index}`, content_type: 'movie' },
    posters: ['https://images/poster.webp'],
    where_to_watch: [{ provider: { name: 'Tarang' }, subscription_type: 'free' }],
    casts: Array.from({ length: 5 }, () => ({ cast: person })),
  });
  const previousRun = await startApp();
  const films = Array.from({ length: 300 }, (_, index) => createFilm(index));
  // A sign-in brings likes from other devices.
  previousRun.dispatchBoth('SYNC_USER_PREFERENCES', { movie_likes: films });
  for (const film of films) previousRun.dispatchBoth('LIKE_MOVIE', film);
  await waitForWrites();
  for (const key of ['root', 'userProfile', 'onboardingMovies'])
    expect(localStorage.getItem(key)!.length).toBeLessThan(150_000);

  const { store, contextStore, restoreAppState } = await startApp();
  await restoreAppState();
  const { casts: _casts, ...savedFields } = createFilm(299);
  for (const profile of [store.getState().userDataReducer.userData, contextStore.getState().userProfile]) {
    expect(profile.likedMoviesOrShows).toHaveLength(300);
    expect(profile.likedMoviesOrShows[0]).toEqual({ ...savedFields, liked: true });
    expect(profile.actualData).toEqual(profile.likedMoviesOrShows);
  }
});

test.each([
  ['a guest', {}],
  ['a signed-in user', { isLogin: true, userId: 'kx-7' }],
])('merges the lists of titles that the two stores saved for %s', async (_case, user) => {
  const savedTitles = { likedMoviesOrShows: [{ _id: 'u' }, title], hiddenMoviesOrShows: [{ _id: 'v' }] };
  const userDataReducer = JSON.stringify({ userData: { ...user, ...savedTitles } });
  localStorage.setItem('root', JSON.stringify({ userDataReducer }));
  localStorage.setItem('userProfile', JSON.stringify({ likedMoviesOrShows: [title, { _id: 'w' }] }));

  for (let starts = 0; starts < 2; starts += 1) {
    const { store, contextStore, restoreAppState } = await startApp();
    await restoreAppState();
    const { userData } = store.getState().userDataReducer;
    expect(userData).toMatchObject(user);
    for (const { likedMoviesOrShows, hiddenMoviesOrShows } of [userData, contextStore.getState().userProfile])
      expect([likedMoviesOrShows, hiddenMoviesOrShows].map((list) => list.map(({ _id }) => _id))).toEqual([
        ['u', 't', 'w'],
        ['v'],
      ]);
    await waitForWrites();
    expect(localStorage.getItem('root')).not.toMatch(/_id|loading/);
  }
});

test('restores all other records if some are unreadable', async () => {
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

  const { store, contextStore, restoreAppState, restoreHome } = await startApp();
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

/** Overrides functions of the storage module for the next starts, until `doUnmock`. */
async function mockStorage(overrides: object) {
  const { storage } = await vi.importActual<typeof import('@/platform/storage')>('@/platform/storage');
  vi.doMock('@/platform/storage', () => ({ storage: { ...storage, ...overrides } }));
}
const fail = () => Promise.reject(new Error('no storage'));
const respondLate = () => new Promise((resolve) => setTimeout(resolve, 3500));

test("doesn't overwrite records that couldn't be read", async () => {
  const root = JSON.stringify({ adsReducer: JSON.stringify({ newAdsStatus: '{"home":true}' }) });
  const watchlist = JSON.stringify({ data: [title] });
  localStorage.setItem('root', root);
  localStorage.setItem('watchlist', watchlist);
  await mockStorage({ get: fail, getMany: fail });
  const { contextStore, restoreAppState, dispatchBoth } = await startApp();
  void restoreAppState();
  await vi.advanceTimersByTimeAsync(2000);
  expect(contextStore.getState().onboardUser.isAppStateRetrived).toBe(true);
  dispatchBoth('ADD_TO_WATCHLIST', { _id: 'u' });
  await waitForWrites();
  expect([localStorage.getItem('root'), localStorage.getItem('watchlist')]).toEqual([root, watchlist]);
});

test.each(['_id', 'id'])(
  'merges saved data with changes made during a slow restore (titles identified by `%s`)',
  async (id) => {
    const [savedTitle, addedTitle] = [{ [id]: 't', content_type: 'movie' }, { [id]: 'u' }];
    const getVideoSettings = (store: Awaited<ReturnType<typeof startApp>>['store']) =>
      store.getState().videoReducer.videoNotifications;
    const previousRun = await startApp();
    previousRun.dispatchBoth('ADD_TO_WATCHLIST', { ...savedTitle });
    previousRun.dispatchBoth('LIKE_MOVIE', { ...savedTitle });
    previousRun.store.dispatch({ type: 'ADD_TO_RECENT_HISTORY', payload: { ...savedTitle, type: 'movie' } });
    await waitForWrites();
    localStorage.setItem('languages', JSON.stringify({ selectedLanguages: [savedLanguage] }));
    localStorage.setItem('onboardGenres', JSON.stringify({ selectedGenres: [savedGenre] }));

    await mockStorage({
      async getMany(keys: string[]) {
        const entries = keys.map((key) => [key, localStorage.getItem(key)]);
        await respondLate();
        return entries;
      },
    });
    const slowRun = await startApp();
    const restoring = slowRun.restoreAppState();
    slowRun.dispatchBoth('ADD_TO_WATCHLIST', { ...addedTitle });
    slowRun.dispatchBoth('LIKE_MOVIE', { ...addedTitle });
    slowRun.store.dispatch({ type: 'ADD_TO_RECENT_HISTORY', payload: { ...addedTitle, type: 'movie' } });
    slowRun.dispatchBoth('UPDATE_SELECTED_LANGUAGES', [{ language: 'Tamil' }]);
    const [{ section_title, data }] = getVideoSettings(slowRun.store).data;
    const item = data.find(({ selected }) => !selected)!;
    slowRun.store.dispatch({ type: 'UPDATE_VIDEO_SETTINGS', payload: { section: section_title, item } });
    const chosenSettings = getVideoSettings(slowRun.store);
    await waitForWrites();
    expect(localStorage.getItem('watchlist')).toContain('"t"');
    await vi.advanceTimersByTimeAsync(4000);
    await restoring;
    await waitForWrites();
    const { languages, onboardGenres } = slowRun.store.getState().onBoardingReducer;
    expect([languages.selectedLanguages, onboardGenres.selectedGenres]).toEqual([
      [{ language: 'Tamil' }],
      [savedGenre],
    ]);
    expect(getVideoSettings(slowRun.store)).toEqual(chosenSettings);

    vi.doUnmock('@/platform/storage');
    const nextRun = await startApp();
    await nextRun.restoreAppState();
    for (const { contextStore, store } of [slowRun, nextRun]) {
      const { watchlist, userProfile } = contextStore.getState();
      const { recentHistory } = store.getState().searchResults.searchResults;
      for (const list of [watchlist.data, userProfile.likedMoviesOrShows, recentHistory])
        expect(list).toMatchObject([addedTitle, savedTitle]);
    }
  },
);

test.each([
  ['was still being read', () => respondLate()],
  ["couldn't be read", fail],
])("doesn't restore the lists of a user who signed out while storage %s", async (_case, read) => {
  const root = { userDataReducer: JSON.stringify({ userData: { isLogin: true, userId: 'kx-7' } }) };
  localStorage.setItem('root', JSON.stringify(root));
  localStorage.setItem('watchlist', JSON.stringify({ data: [title] }));
  localStorage.setItem('userProfile', JSON.stringify({ likedMoviesOrShows: [title] }));
  await mockStorage({
    async getMany(keys: string[]) {
      const entries = keys.map((key) => [key, localStorage.getItem(key)]);
      await read();
      return entries;
    },
  });
  const previousRun = await startApp();
  const restoring = previousRun.restoreAppState();
  if (read === fail) await vi.advanceTimersByTimeAsync(2000);
  previousRun.store.dispatch({ type: 'CLEAR_USER_DATA' });
  previousRun.dispatchBoth('CLEAR_USER_TITLES');
  await vi.advanceTimersByTimeAsync(4000);
  await restoring;
  await waitForWrites();

  vi.doUnmock('@/platform/storage');
  const nextRun = await startApp();
  await nextRun.restoreAppState();
  for (const { contextStore, store } of [previousRun, nextRun]) {
    const { watchlist, userProfile } = contextStore.getState();
    const { likedMoviesOrShows } = store.getState().userDataReducer.userData;
    expect([watchlist.data, userProfile.likedMoviesOrShows, likedMoviesOrShows]).toEqual([[], [], []]);
  }
});

const savedUser = { isLogin: true, userId: 'kx-7', likedMoviesOrShows: [title] };
const savedRoot = JSON.stringify({
  userDataReducer: JSON.stringify({ userData: savedUser }),
  userProfileReducer: JSON.stringify({
    userInfo: { userProfileID: 'kx-7', userInfoStore: '{"userName":"Asha"}' },
  }),
});

test.each([
  ['fails once', fail, false],
  ['takes too long', respondLate, true],
])('keeps the user signed in when storage %s', async (_case, firstRead, isSlow) => {
  localStorage.setItem('root', savedRoot);
  let isFirst = true;
  await mockStorage({
    async get(key: string) {
      if (isFirst && key === 'root') {
        isFirst = false;
        await firstRead();
      }
      return localStorage.getItem(key);
    },
  });
  const { store, persistor, dispatchBoth } = await loadStores();
  await vi.advanceTimersByTimeAsync(3000);
  expect([persistor.isReady(), persistor.isRestored()]).toEqual([true, !isSlow]);
  // While storage is slow, the app treats the user as a guest without a plan.
  store.dispatch({ type: 'SET_PREMIUM_USER', payload: { isPremiumUser: false } });
  dispatchBoth('LIKE_MOVIE', { _id: 'u' });
  await vi.advanceTimersByTimeAsync(1000);

  expect(await persistor.whenRestored).toBe(true);
  const { userProfileReducer, userDataReducer } = store.getState();
  expect(userProfileReducer.userInfo).toMatchObject({
    userProfileID: 'kx-7',
    userInfoStore: '{"userName":"Asha"}',
  });
  expect(userDataReducer.userData).toMatchObject({ ...savedUser, likedMoviesOrShows: [{ _id: 'u' }, title] });
  expect(localStorage.getItem('root')).toContain('Asha');
});

test('keeps working when storage is full', async () => {
  await mockStorage({ set: fail, setMany: fail });
  const { store, contextStore, restoreAppState, dispatchBoth } = await startApp();
  await restoreAppState();
  dispatchBoth('ADD_TO_WATCHLIST', { ...title });
  await waitForWrites();
  dispatchBoth('ADD_TO_WATCHLIST', { _id: 'u' });
  await waitForWrites();
  expect(contextStore.getState().watchlist.data).toHaveLength(2);
  expect(store.getState().movieOrShowWatchList.MovieOrShowWatclist).toHaveLength(2);
});

test("starts the app if storage doesn't respond within 3 seconds", async () => {
  const onReady = vi.fn();
  await mockStorage({ get: () => new Promise(() => {}) });
  const { persistor } = await loadStores();
  void persistor.whenReady.then(onReady);
  await vi.advanceTimersByTimeAsync(2500);
  expect(onReady).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(onReady).toHaveBeenCalled();
});
