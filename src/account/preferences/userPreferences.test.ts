import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';

const server = await startTestServer();
const preferences = await import('./userPreferences');
const { authStorage } = await import('@/api/authStorage');
const { getDeviceChoices } = await import('@/context-store/deviceChoices');
const { actionDispatch } = await import('@/context-store/contextStore');
const { saveRating } = await import('@/context-store/deckRatings');
const { dispatchBoth } = await import('@/context-store/dispatchBoth');
const { restoreAppState } = await import('@/context-store/restoreAppState');
const { clearUserData, setLoginSuccessData, setUserProfileId } = await import('@/store/actions/user');
const { store } = await import('@/store/store');
const {
  noteChoice,
  noteRatings,
  loadPreferences,
  refreshPreferences,
  savePreferences,
  saveDevicePreferences,
  clearChoices,
} = preferences;

type Body = {
  language_pref: string;
  genre_pref: string;
  cast_pref: string;
  movie?: { movie_likes?: string };
};

/** The preferences on the server, keyed by account, and how it treats the next requests. */
let accounts: Record<string, Partial<Body>> = {};
let refuses: (method: string) => boolean = () => false;
let delay = 0;
/** Answers every question about preferences with a `AMBIGUOUS_REFUSAL`. */
let answersPlainNo = false;
/** Confirms a save in plain text. */
let confirmsInPlainText = false;

const records = (ids = '', field = 'name') =>
  ids
    .split(',')
    .filter(Boolean)
    .map((_id) => ({ _id, [field]: _id }));
const film = ({ _id }: { _id: string }) => ({ _id, content_type: 'movie' });
beforeEach(async () => {
  server.heard.length = 0;
  accounts = {};
  refuses = () => false;
  delay = 0;
  confirmsInPlainText = false;
  answersPlainNo = false;
  server.respondWith(({ method, url, headers, text }) => {
    if (url.endsWith('/auth/login'))
      return { body: { data: { data: { isOnboarded: !!accounts[String(headers.client_id)] } } } };
    if (!/auth\/data|preferred-data/.test(url)) return { body: { onboard: [] } };
    if (refuses(method)) return { status: 503 };
    if (method === 'PUT') {
      accounts[String(headers.client_id)] = JSON.parse(text) as Body;
      return { body: confirmsInPlainText ? 'Saved' : { message: 'Saved' }, delay };
    }
    if (answersPlainNo) return { body: { success: false, message: 'User has not chosen anything' } };
    const kept = accounts[url.split('/').at(-1)!];
    const { language_pref, genre_pref, cast_pref, movie } = kept ?? {};
    const record = {
      language_pref: records(language_pref, 'language'),
      genre_pref: records(genre_pref),
      cast_pref: records(cast_pref),
      movie_likes: records(movie?.movie_likes).map(film),
    };
    return { body: { data: kept ? [record] : [] }, delay };
  });
  await signIn('');
  actionDispatch('UPDATE_CHOICE_NOTES', { holder: '', readAt: 0, isStored: false, unsent: {} });
  dispatchBoth('SYNC_USER_PREFERENCES', { language_pref: [{ _id: 'region', language: 'Kannada' }] });
});
afterAll(() => server.close());
await restoreAppState();

/** "" is a guest. */
async function signIn(userId: string) {
  await authStorage.setAuthData({ clientId: userId });
  store.dispatch(userId ? setLoginSuccessData({ loginType: 'kxsso', userId }) : clearUserData());
  store.dispatch(setUserProfileId({ userProfileID: userId }));
}
/** Confirms a genre, as the genre picker does. */
function choose(genre: string) {
  const selectedGenres = [{ _id: genre, name: genre }];
  noteChoice({ selectedGenres });
  dispatchBoth('UPDATE_SELECTED_GENRES', selectedGenres);
  return savePreferences();
}
const asked = () => server.heard.filter(({ method, url }) => method === 'GET' && url.includes('auth/data'));
const sent = () =>
  server.heard
    .filter(({ method }) => method === 'PUT')
    .map(({ text }) => (JSON.parse(text) as Body).genre_pref);
const displayedIds = async () => {
  const { selectedLanguages, selectedGenres, selectedCasts } = await getDeviceChoices();
  return [selectedLanguages, selectedGenres, selectedCasts].map((list) => list.map(({ _id }) => _id).join());
};

test("moves a guest's choices to an account that has none, but not to the next user", async () => {
  await choose('drama');
  expect(server.heard).toEqual([]);
  await signIn('A');
  await refreshPreferences();
  expect(accounts.A).toMatchObject({ language_pref: 'region', genre_pref: 'drama' });

  localStorage.setItem('regionalLanguages', JSON.stringify({ _id: 'english', language: 'English' }));
  await signIn('');
  expect(await displayedIds()).toEqual(['region', 'drama', '']);
  await saveDevicePreferences();
  expect(sent()).toEqual(['drama', '']);
  await signIn('B');
  await refreshPreferences();
  expect(await displayedIds()).toEqual(['english', '', '']);
  expect(accounts.B).toBeUndefined();
  localStorage.removeItem('regionalLanguages');
});

test('merges a choice that the server missed with those from a tablet, even after a sign-out', async () => {
  accounts.A = { language_pref: 'hindi', genre_pref: 'drama', cast_pref: 'asha' };
  await signIn('A');
  await refreshPreferences();
  refuses = (method) => method === 'PUT';
  await choose('crime');
  accounts.A.cast_pref = 'ravi';
  await signIn('');
  await signIn('B');
  await refreshPreferences();
  refuses = () => false;

  await signIn('A');
  await refreshPreferences();
  expect(accounts.A).toMatchObject({ language_pref: 'hindi', genre_pref: 'crime', cast_pref: 'ravi' });
  expect(await displayedIds()).toEqual(['hindi', 'crime', 'ravi']);
  expect(accounts.B).toBeUndefined();
});

test("leaves a guest's choices in place when a user signs out before the server answers", async () => {
  await choose('drama');
  refuses = () => true;
  await signIn('A');
  dispatchBoth('UPDATE_SELECTED_CASTS', [{ _id: 'actor' }]);
  void choose('comedy');
  clearChoices();
  await signIn('');
  expect(await displayedIds()).toEqual(['region', 'drama', 'actor']);
});

test('loads the preferences before saving any, and reloads them after a while', async () => {
  accounts.A = { language_pref: 'hindi', genre_pref: 'drama' };
  refuses = (method) => method === 'GET';
  await signIn('A');
  expect(await loadPreferences()).toBe(false);
  await choose('crime');
  expect(sent()).toEqual([]);

  refuses = () => false;
  await refreshPreferences();
  expect(await Promise.all([loadPreferences(), loadPreferences()])).toEqual([true, true]);
  const before = asked().length;
  await loadPreferences();
  expect(asked()).toHaveLength(before);

  accounts.A = { ...accounts.A, language_pref: 'tamil' };
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 10 * 60_000);
  await choose('horror');
  vi.mocked(Date.now).mockRestore();
  expect(accounts.A).toMatchObject({ language_pref: 'tamil', genre_pref: 'horror' });

  // The phone has loaded them by now.
  refuses = () => true;
  void refreshPreferences();
  expect(await loadPreferences()).toBe(true);
});

test('keeps a slow save from undoing a later one', async () => {
  await signIn('A');
  await loadPreferences();
  delay = 200;
  const first = choose('first');
  await vi.waitFor(() => expect(sent()).toEqual(['first']));
  const second = choose('second');
  await first;
  await second;
  expect(sent()).toEqual(['first', 'second']);
  expect(accounts.A.genre_pref).toBe('second');
  await refreshPreferences();
  expect(sent()).toHaveLength(2);
});

test("doesn't save a choice if the user has changed while the preferences reload", async () => {
  await signIn('A');
  await loadPreferences();
  delay = 100;
  void refreshPreferences();
  const isReady = loadPreferences();
  const saving = choose('crime');
  await vi.waitFor(() => expect(asked()).toHaveLength(2));
  await signIn('B');
  expect(await isReady).toBe(false);
  await saving;
  expect(sent()).toEqual([]);
});

test('keeps choices that two devices make one after the other', async () => {
  accounts.A = { language_pref: 'hindi', genre_pref: 'drama' };
  await signIn('A');
  await refreshPreferences();
  accounts.A.cast_pref = 'asha';
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 5000);
  await choose('crime');
  vi.mocked(Date.now).mockRestore();
  expect(accounts.A).toMatchObject({ genre_pref: 'crime', cast_pref: 'asha' });
});

test('keeps ratings when the user leaves a deck early, along with those from a tablet', async () => {
  accounts.A = { language_pref: 'hindi' };
  await signIn('A');
  await refreshPreferences();
  accounts.A.movie = { movie_likes: 'tablet' };
  const title = film({ _id: 'phone' });
  saveRating('likedMoviesOrShows', title);
  dispatchBoth('ONBOARDING_LIKE', title);
  await noteRatings();
  await refreshPreferences();
  const { likedMoviesOrShows } = store.getState().onBoardingReducer.onboardingMovies;
  expect(likedMoviesOrShows.map(({ _id }) => _id)).toEqual(['tablet', 'phone']);
  expect(accounts.A).toMatchObject({ language_pref: 'hindi', movie: { movie_likes: 'tablet,phone' } });
});

test("doesn't replace an account's preferences with a guest's while they are in doubt", async () => {
  accounts.A = { language_pref: 'hindi', genre_pref: 'drama', cast_pref: 'asha' };
  await choose('crime');
  answersPlainNo = true;
  await signIn('A');
  await refreshPreferences();
  expect(sent()).toEqual([]);
  answersPlainNo = false;
  await refreshPreferences();
  expect(accounts.A).toMatchObject({ genre_pref: 'drama', cast_pref: 'asha' });
  expect(await displayedIds()).toEqual(['hindi', 'drama', 'asha']);

  // If the sign-in confirms that an account is new, it can save. Its choices don't go to the next user.
  await signIn('');
  await choose('horror');
  answersPlainNo = true;
  await signIn('B');
  await refreshPreferences();
  expect(accounts.B).toMatchObject({ genre_pref: 'horror' });
  await choose('comedy');
  expect(accounts.B).toMatchObject({ genre_pref: 'comedy' });
  await signIn('C');
  answersPlainNo = false;
  await refreshPreferences();
  expect(accounts.C).toBeUndefined();
});

test('saves nothing for a guest, but keeps their choices for their account', async () => {
  await choose('drama');
  await refreshPreferences();
  expect(server.heard).toEqual([]);
  await signIn('A');
  await refreshPreferences();
  expect(accounts.A).toMatchObject({ genre_pref: 'drama' });
});

test.each([
  ['in plain words', async () => void (confirmsInPlainText = true), async () => {}],
  ['after a sign-out', async () => void (delay = 100), () => signIn('')],
])("doesn't resend what the server has accepted %s", async (_how, prepare, leave) => {
  accounts.A = { language_pref: 'hindi', genre_pref: 'drama' };
  await signIn('A');
  await refreshPreferences();
  await prepare();
  const saving = choose('crime');
  await vi.waitFor(() => expect(sent()).toEqual(['crime']));
  await leave();
  await saving;
  accounts.A.genre_pref = 'horror';
  await signIn('A');
  await refreshPreferences();
  expect(sent()).toEqual(['crime']);
  expect(await displayedIds()).toEqual(['hindi', 'horror', '']);
});

test('runs a single save task, however often the user returns to the app', async () => {
  await signIn('A');
  await refreshPreferences();
  refuses = (method) => method === 'PUT';
  await choose('crime');
  const before = sent().length;
  for (let returns = 1; returns <= 4; returns += 1) {
    const refreshed = refreshPreferences();
    window.device.app.toInactive();
    window.device.app.toForeground();
    await refreshed;
  }
  expect(sent().length - before).toBe(4);
  refuses = () => false;
  await refreshPreferences();
  expect(accounts.A.genre_pref).toBe('crime');
});

test("loads preferences that the phone can't read at startup, even if it just had them", async () => {
  localStorage.setItem('choiceNotes', JSON.stringify({ holder: 'A', readAt: Date.now() }));
  vi.resetModules();
  const { storage } = await import('@/platform/storage');
  vi.spyOn(storage, 'getMany').mockRejectedValue(new Error('no storage'));
  const [later, { restoreAppState: restore }, { store: newStore }] = await Promise.all([
    import('./userPreferences'),
    import('@/context-store/restoreAppState'),
    import('@/store/store'),
  ]);
  newStore.dispatch(setLoginSuccessData({ loginType: 'kxsso', userId: 'A' }));
  await restore();
  expect(await later.loadPreferences()).toBe(true);
  expect(asked()).toHaveLength(1);
});
