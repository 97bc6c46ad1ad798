import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const preferences = await import('./userPreferences');
const { authStorage } = await import('@/api/authStorage');
const { getDeviceChoices } = await import('@/context-store/deviceChoices');
const { actionDispatch } = await import('@/context-store/contextStore');
const { saveDeckRating } = await import('@/context-store/deckRatings');
const { dispatchBoth } = await import('@/context-store/dispatchBoth');
const { restoreAppState } = await import('@/context-store/restoreAppState');
const { clearUserData, setLoginSuccessData, setUserProfileId } = await import('@/store/actions/user');
const { store } = await import('@/store/store');
const {
  queueChoice,
  queueDeckRatings,
  loadPreferences,
  syncPreferences,
  savePreferences,
  sendForYouPreferences,
  clearChoices,
} = preferences;

type Body = {
  language_pref: string;
  genre_pref: string;
  cast_pref: string;
  movie?: { movie_likes?: string };
};

/** The preferences on the server, keyed by account. */
let serverPreferences: Record<string, Partial<Body>> = {};
let isUnavailable: (method: string) => boolean = () => false;
let delay = 0;
/** Whether the server responds to requests for preferences with an `AMBIGUOUS_REFUSAL`. */
let isResponseAmbiguous = false;
/** Whether the server confirms a save in plain text. */
let confirmsInPlainText = false;

const createRecords = (ids = '', field = 'name') =>
  ids
    .split(',')
    .filter(Boolean)
    .map((_id) => ({ _id, [field]: _id }));
const createFilm = ({ _id }: { _id: string }) => ({ _id, content_type: 'movie' });
beforeEach(async () => {
  server.requests.length = 0;
  serverPreferences = {};
  isUnavailable = () => false;
  delay = 0;
  confirmsInPlainText = false;
  isResponseAmbiguous = false;
  server.respondWith(({ method, url, headers, text }) => {
    if (url.endsWith('/auth/login'))
      return { body: { data: { data: { isOnboarded: !!serverPreferences[String(headers.client_id)] } } } };
    if (!/auth\/data|preferred-data/.test(url)) return { body: { onboard: [] } };
    if (isUnavailable(method)) return { status: 503 };
    if (method === 'PUT') {
      serverPreferences[String(headers.client_id)] = JSON.parse(text) as Body;
      return { body: confirmsInPlainText ? 'Saved' : { message: 'Saved' }, delay };
    }
    if (isResponseAmbiguous) return { body: { success: false, message: 'User has not chosen anything' } };
    const stored = serverPreferences[url.split('/').at(-1)!];
    const { language_pref, genre_pref, cast_pref, movie } = stored ?? {};
    const record = {
      language_pref: createRecords(language_pref, 'language'),
      genre_pref: createRecords(genre_pref),
      cast_pref: createRecords(cast_pref),
      movie_likes: createRecords(movie?.movie_likes).map(createFilm),
    };
    return { body: { data: stored ? [record] : [] }, delay };
  });
  await signOut();
  actionDispatch('UPDATE_CHOICE_NOTES', { holder: '', readAt: 0, isStored: false, unsent: {} });
  dispatchBoth('SYNC_USER_PREFERENCES', { language_pref: [{ _id: 'region', language: 'Kannada' }] });
});
afterAll(() => server.close());
await restoreAppState();

async function signIn(userId: string) {
  await authStorage.setAuthData({ clientId: userId });
  store.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId }));
  store.dispatch(setUserProfileId({ userProfileID: userId }));
}
async function signOut() {
  await authStorage.removeAuthData();
  store.dispatch(clearUserData());
  store.dispatch(setUserProfileId({ userProfileID: '' }));
}
function chooseGenre(genre: string) {
  const selectedGenres = [{ _id: genre, name: genre }];
  queueChoice({ selectedGenres });
  dispatchBoth('UPDATE_SELECTED_GENRES', selectedGenres);
  return savePreferences();
}
const getLoadRequests = () =>
  server.requests.filter(({ method, url }) => method === 'GET' && url.includes('auth/data'));
const getSentGenres = () =>
  server.requests
    .filter(({ method }) => method === 'PUT')
    .map(({ text }) => (JSON.parse(text) as Body).genre_pref);
const getChosenIds = async () => {
  const { selectedLanguages, selectedGenres, selectedCasts } = await getDeviceChoices();
  return [selectedLanguages, selectedGenres, selectedCasts].map((list) => list.map(({ _id }) => _id).join());
};

test("moves a guest's choices to their account, not to the next user's", async () => {
  await chooseGenre('drama');
  expect(server.requests).toEqual([]);
  await signIn('A');
  await syncPreferences();
  expect(serverPreferences.A).toMatchObject({ language_pref: 'region', genre_pref: 'drama' });

  localStorage.setItem('regionalLanguages', JSON.stringify({ _id: 'english', language: 'English' }));
  await signOut();
  expect(await getChosenIds()).toEqual(['region', 'drama', '']);
  await sendForYouPreferences();
  expect(getSentGenres()).toEqual(['drama', '']);
  await signIn('B');
  await syncPreferences();
  expect(await getChosenIds()).toEqual(['english', '', '']);
  expect(serverPreferences.B).toBeUndefined();
  localStorage.removeItem('regionalLanguages');
});

test('merges an unsent choice with those from another device', async () => {
  serverPreferences.A = { language_pref: 'hindi', genre_pref: 'drama', cast_pref: 'asha' };
  await signIn('A');
  await syncPreferences();
  isUnavailable = (method) => method === 'PUT';
  await chooseGenre('crime');
  serverPreferences.A.cast_pref = 'ravi';
  await signOut();
  await signIn('B');
  await syncPreferences();
  isUnavailable = () => false;

  await signIn('A');
  await syncPreferences();
  expect(serverPreferences.A).toMatchObject({
    language_pref: 'hindi',
    genre_pref: 'crime',
    cast_pref: 'ravi',
  });
  expect(await getChosenIds()).toEqual(['hindi', 'crime', 'ravi']);
  expect(serverPreferences.B).toBeUndefined();
});

test("keeps a guest's choices if they sign in and out before the account's preferences load", async () => {
  await chooseGenre('drama');
  isUnavailable = () => true;
  await signIn('A');
  dispatchBoth('UPDATE_SELECTED_CASTS', [{ _id: 'actor' }]);
  void chooseGenre('comedy');
  clearChoices();
  await signOut();
  expect(await getChosenIds()).toEqual(['region', 'drama', 'actor']);
});

test("doesn't save choices before the preferences have loaded", async () => {
  isUnavailable = (method) => method === 'GET';
  await signIn('A');
  expect(await loadPreferences()).toBe(false);
  await chooseGenre('crime');
  expect(getSentGenres()).toEqual([]);
});

test("doesn't reload preferences that have just loaded", async () => {
  await signIn('A');
  expect(await Promise.all([loadPreferences(), loadPreferences()])).toEqual([true, true]);
  await loadPreferences();
  expect(getLoadRequests()).toHaveLength(1);
});

test('treats the preferences as loaded even if a reload fails', async () => {
  await signIn('A');
  await loadPreferences();
  isUnavailable = () => true;
  void syncPreferences();
  expect(await loadPreferences()).toBe(true);
});

test('keeps a slow save from undoing a later one', async () => {
  await signIn('A');
  await loadPreferences();
  delay = 200;
  const firstSave = chooseGenre('first');
  await vi.waitFor(() => expect(getSentGenres()).toEqual(['first']));
  const secondSave = chooseGenre('second');
  await firstSave;
  await secondSave;
  expect(getSentGenres()).toEqual(['first', 'second']);
  expect(serverPreferences.A.genre_pref).toBe('second');
  await syncPreferences();
  expect(getSentGenres()).toHaveLength(2);
});

test("doesn't save a choice if another user signs in while the preferences reload", async () => {
  await signIn('A');
  await loadPreferences();
  delay = 100;
  void syncPreferences();
  const loading = loadPreferences();
  const saving = chooseGenre('crime');
  await vi.waitFor(() => expect(getLoadRequests()).toHaveLength(2));
  await signIn('B');
  expect(await loading).toBe(false);
  await saving;
  expect(getSentGenres()).toEqual([]);
});

test("keeps another device's choices when this phone saves one", async () => {
  serverPreferences.A = { language_pref: 'hindi', genre_pref: 'drama' };
  await signIn('A');
  await syncPreferences();
  Object.assign(serverPreferences.A, { language_pref: 'tamil', cast_pref: 'asha' });
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 5000);
  await chooseGenre('crime');
  vi.mocked(Date.now).mockRestore();
  expect(serverPreferences.A).toMatchObject({
    language_pref: 'tamil',
    genre_pref: 'crime',
    cast_pref: 'asha',
  });
});

test('merges the ratings of an unfinished deck with those from another device', async () => {
  serverPreferences.A = { language_pref: 'hindi' };
  await signIn('A');
  await syncPreferences();
  serverPreferences.A.movie = { movie_likes: 'tablet' };
  const title = createFilm({ _id: 'phone' });
  saveDeckRating('likedMoviesOrShows', title);
  dispatchBoth('ONBOARDING_LIKE', title);
  await queueDeckRatings();
  await syncPreferences();
  const { likedMoviesOrShows } = store.getState().onBoardingReducer.onboardingMovies;
  expect(likedMoviesOrShows.map(({ _id }) => _id)).toEqual(['tablet', 'phone']);
  expect(serverPreferences.A).toMatchObject({
    language_pref: 'hindi',
    movie: { movie_likes: 'tablet,phone' },
  });
});

test("keeps an onboarded account's preferences if the server refuses to return them", async () => {
  serverPreferences.A = { language_pref: 'hindi', genre_pref: 'drama', cast_pref: 'asha' };
  await chooseGenre('crime');
  isResponseAmbiguous = true;
  await signIn('A');
  await syncPreferences();
  expect(getSentGenres()).toEqual([]);
  isResponseAmbiguous = false;
  await syncPreferences();
  expect(serverPreferences.A).toMatchObject({ genre_pref: 'drama', cast_pref: 'asha' });
  expect(await getChosenIds()).toEqual(['hindi', 'drama', 'asha']);
});

test("moves a guest's choices to a new account if the server refuses to return its preferences", async () => {
  await chooseGenre('horror');
  isResponseAmbiguous = true;
  await signIn('B');
  await syncPreferences();
  expect(serverPreferences.B).toMatchObject({ genre_pref: 'horror' });
  await chooseGenre('comedy');
  expect(serverPreferences.B).toMatchObject({ genre_pref: 'comedy' });
  await signIn('C');
  isResponseAmbiguous = false;
  await syncPreferences();
  expect(serverPreferences.C).toBeUndefined();
});

test("keeps a guest's choices on the phone until they sign in", async () => {
  await chooseGenre('drama');
  await syncPreferences();
  expect(server.requests).toEqual([]);
  await signIn('A');
  await syncPreferences();
  expect(serverPreferences.A).toMatchObject({ genre_pref: 'drama' });
});

test.each([
  ['in plain text', async () => void (confirmsInPlainText = true), async () => {}],
  ['after the user has signed out', async () => void (delay = 100), signOut],
])("doesn't resend a choice if the server confirms it %s", async (_case, prepareServer, signOutIfNeeded) => {
  serverPreferences.A = { language_pref: 'hindi', genre_pref: 'drama' };
  await signIn('A');
  await syncPreferences();
  await prepareServer();
  const saving = chooseGenre('crime');
  await vi.waitFor(() => expect(getSentGenres()).toEqual(['crime']));
  await signOutIfNeeded();
  await saving;
  serverPreferences.A.genre_pref = 'horror';
  await signIn('A');
  await syncPreferences();
  expect(getSentGenres()).toEqual(['crime']);
  expect(await getChosenIds()).toEqual(['hindi', 'horror', '']);
});

test('retries a failed save once each time the user returns to the app', async () => {
  await signIn('A');
  await syncPreferences();
  isUnavailable = (method) => method === 'PUT';
  await chooseGenre('crime');
  const saveCount = getSentGenres().length;
  for (let visit = 1; visit <= 4; visit += 1) {
    const syncing = syncPreferences();
    window.device.app.toInactive();
    window.device.app.toForeground();
    await syncing;
  }
  expect(getSentGenres().length - saveCount).toBe(4);
  isUnavailable = () => false;
  await syncPreferences();
  expect(serverPreferences.A.genre_pref).toBe('crime');
});

test("loads the preferences from the server if the phone's storage can't be read", async () => {
  localStorage.setItem('choiceNotes', JSON.stringify({ holder: 'A', readAt: Date.now() }));
  vi.resetModules();
  const { storage } = await import('@/platform/storage');
  vi.spyOn(storage, 'getMany').mockRejectedValue(new Error('no storage'));
  const [restartedPreferences, { restoreAppState: restoreAppStateAgain }, { store: restartedStore }] =
    await Promise.all([
      import('./userPreferences'),
      import('@/context-store/restoreAppState'),
      import('@/store/store'),
    ]);
  restartedStore.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId: 'A' }));
  await restoreAppStateAgain();
  expect(await restartedPreferences.loadPreferences()).toBe(true);
  expect(getLoadRequests()).toHaveLength(1);
});
