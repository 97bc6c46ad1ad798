import { beforeEach, expect, test, vi } from 'vitest';
import { toggleDislike, toggleLike } from '@/account/titles/likes';
import type { TitleRecord } from '@/constants/records';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { setMySubscriptionPlans, setPremiumUser, setUserProfileId } from '@/store/actions/user';
import { store } from '@/store/store';
import type { AppNavigation } from '@/utils/appNavigation';
import { loadOtherTitle, loadTitleDetail, refreshTitle, keepTitleInStore } from './loadTitleDetail';
import { playEpisode, playNextEpisode, playTitle, resumeTitle } from './play/playActions';
import { getPagePlayOffer } from './play/playOffer';
import { updateOfferWithPlans } from './play/preparePlayback';
import { reportMediaProgress } from './play/watchProgress';
import { createTitlePage } from './titlePage';

type Asked = {
  type: string;
  payload: Record<string, string>;
  resolve(answer: unknown): void;
  reject(reason: Error): void;
};
const { asked, reported } = vi.hoisted(() => ({
  asked: [] as Asked[],
  reported: [] as Record<string, unknown>[],
}));
vi.mock('@/store/dispatchRequest', () => ({
  dispatchRequest: (type: string, payload: never) =>
    new Promise((resolve, reject) => asked.push({ type, payload, resolve, reject })),
}));
vi.mock('@/account/engineEvents');
vi.mock('@react-navigation/native', () => ({}));
vi.mock('@/components/player/mediaProgressRuntime', () => ({
  mediaProgressRuntime: (update: Record<string, unknown>) => reported.push(update),
  reportsArrived: async () => {},
}));

const service = { _id: 'z', name: 'ShemarooMe' };
const series: TitleRecord = {
  _id: 's',
  strimzo_id: 's',
  name: 'Kadal',
  content_type: 'show',
  where_to_watch: [{ provider: service, partner_title_id: 'p' }],
  episodes: [1, 2, 3].map((number) => ({
    strimzo_id: `e${number}`,
    season_number: 1,
    episode_number: number,
  })),
};

const navigation = { isFocused: () => true } as AppNavigation;
const openPage = () => createTitlePage({ routeName: 'MovieDetail', params: () => ({}), navigation });
const request = (type: string, about: Record<string, string>) =>
  vi.waitFor(() => {
    const found = asked.find(
      ({ type: ofKind, payload }) =>
        ofKind === type && Object.entries(about).every(([name, value]) => payload[name] === value),
    );
    if (!found) throw new Error(`${type} was not asked for`);
    return found;
  });

beforeEach(() => {
  asked.length = 0;
  reported.length = 0;
  store.dispatch(setUserProfileId({ userProfileID: 'kx-7' }));
  store.dispatch(setPremiumUser({ isPremiumUser: true }));
  store.dispatch(subscriptionPlanCarsuelData([{ providers: [service] }]));
  const expiry = new Date(Date.now() + 9e8).toISOString();
  store.dispatch(setMySubscriptionPlans([{ status: 'live', price: 499, expiry, providers: [service] }]));
});

test('ignores a late answer about the previous title', async () => {
  const page = openPage();
  void loadTitleDetail(page, 'old');
  void loadTitleDetail(page, 'new');
  const [older, newer] = asked;
  newer.resolve({ movies: [{ _id: '2', name: 'New' }] });
  older.resolve({ movies: [{ _id: '1', name: 'Old' }] });
  await vi.waitFor(() => expect(page.getState().titleData.name).toBe('New'));
  await Promise.resolve();
  expect(page.getState().titleData.name).toBe('New');
});

test.each([
  ['no title', [], true],
  ['a title without a name', [{ _id: 's' }], false],
])("shows an error or the card's data if the answer has %s", async (_answer, shows, isGone) => {
  const fromLink = openPage();
  const fromCard = createTitlePage({
    routeName: 'MovieDetail',
    params: () => ({ item: series }),
    navigation,
  });
  for (const page of [fromLink, fromCard]) void loadTitleDetail(page);
  asked.forEach(({ resolve }) => resolve({ shows }));
  await vi.waitFor(() => expect(fromCard.getState().loadStatus).toBe('cardOnly'));
  expect(fromLink.getState()).toMatchObject({ loadStatus: 'failed', isGone });
  expect(fromCard.getState()).toMatchObject({ titleData: { name: 'Kadal' } });
});

test("completes a page that only has the card's data when its title comes out", async () => {
  const page = createTitlePage({ routeName: 'MovieDetail', params: () => ({ item: series }), navigation });
  void loadTitleDetail(page);
  asked[0].resolve({ shows: [{ _id: 's' }] });
  await vi.waitFor(() => expect(page.getState().loadStatus).toBe('cardOnly'));

  void refreshTitle(page);
  asked[1].resolve({ shows: [series] });
  (await request('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {})).resolve({ result: [{ _id: 'a' }] });
  await vi.waitFor(() =>
    expect(page.getState()).toMatchObject({ loadStatus: 'ready', similarTitles: [{ _id: 'a' }] }),
  );
});

test('shows a title whose name is still empty', async () => {
  const page = openPage();
  void loadTitleDetail(page);
  asked[0].resolve({ shows: [{ _id: 's', name: '' }] });
  await vi.waitFor(() =>
    expect(page.getState()).toMatchObject({ loadStatus: 'ready', titleData: { _id: 's' } }),
  );
});

test('keeps an early dislike, and the page even if the similar titles fail', async () => {
  const page = createTitlePage({
    routeName: 'MovieDetail',
    params: () => ({ item: series }),
    navigation,
  });
  void loadTitleDetail(page);
  await toggleDislike(page.getState().titleData);
  asked[0].resolve({ shows: [series] });
  (await request('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {})).reject(new Error('502'));
  await vi.waitFor(() => expect(page.getState().similarTitles).toEqual([]));
  expect(page.getState()).toMatchObject({
    loadStatus: 'ready',
    titleData: { name: 'Kadal', disliked: true },
  });
});

test('lists each similar title only once', async () => {
  const page = openPage();
  void loadTitleDetail(page);
  asked[0].resolve({ shows: [series] });
  const result = [{ _id: 'a' }, { _id: 'b' }, { _id: 'a' }];
  (await request('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {})).resolve({ result });
  await vi.waitFor(() => expect(page.getState().similarTitles).toMatchObject(result.slice(0, 2)));
});

test('keeps the title in front, its marks and its similar titles in the store', async () => {
  const page = openPage();
  const stop = keepTitleInStore(page);
  void loadTitleDetail(page);
  asked[0].resolve({ movies: [{ _id: 'f', name: 'Patang' }] });
  (await request('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {})).resolve({ result: [{ _id: 'a' }] });
  await vi.waitFor(() => expect(page.getState().similarTitles).toHaveLength(1));
  await toggleLike(page.getState().titleData);

  const answers: [type: string, body: object][] = [
    ['FETCH_MOVIE_DETAIL_SUCCESS', { movies: [{ _id: 'g', name: 'Kadal' }] }],
    ['FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS', { result: [{ _id: 'b' }] }],
  ];
  for (const [type, data] of answers) store.dispatch({ type, payload: { data } });
  expect(store.getState().movieOrShowDetails.movieOrShowDetail).toMatchObject({
    data: { data: { name: 'Patang', liked: true } },
    similarMoviesOrShows: { data: [{ _id: 'a' }], loading: false },
  });
  stop();
});

test.each([
  ['the next episode', 'e2', 2],
  ['the first one after the last', 'e3', 0],
])('when an episode was watched to its end, offers %s', async (_which, strimzo_id, episodeIndex) => {
  const page = openPage();
  void loadTitleDetail(page, 'kadal');
  asked[0].resolve({ shows: [series] });
  const seen = { strimzo_id, progress: 595, duration: 600 };
  (await request('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: seen });
  await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: `e${episodeIndex + 1}` });
  expect(page.getState()).toMatchObject({ episodeIndex, resumePoint: undefined });
});

const DAY = 24 * 3_600_000;
const stream = { playback: [{ format: 'VOD_HLS', playback_url: 'stream' }] };

test.each([
  ['stays there', { success: false, message: 'Content not found' }, 1],
  ['goes on where the service shows the next one before its day', stream, 2],
])('after the newest episode of a weekly series, %s', async (_what, answer, episodeIndex) => {
  const page = openPage();
  void loadTitleDetail(page, 'kadal');
  const episodes = series.episodes!.map((episode, week) => ({
    ...episode,
    air_date: new Date(Date.now() + (week * 7 - 10) * DAY).toISOString().slice(0, 10),
  }));
  asked[0].resolve({ shows: [{ ...series, episodes }] });
  const seen = { strimzo_id: 'e2', progress: 595, duration: 600 };
  (await request('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: seen });
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e3' })).resolve(answer);
  asked.length = 0;
  const strimzoId = `e${episodeIndex + 1}`;
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId })).resolve(stream);
  await vi.waitFor(() => expect(getPagePlayOffer(page.getState())).toBe('play'));
  expect(page.getState()).toMatchObject({ episodeIndex, resumePoint: undefined });

  asked.length = 0;
  page.dispatch({ type: 'episodeChosen', index: 1 });
  const goesOn = playNextEpisode(page);
  if (episodeIndex === 2) (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId })).resolve(stream);
  await goesOn;
  expect(page.getState()).toMatchObject({ episodeIndex, resumePoint: undefined });
});

test.each([
  ['another episode was watched meanwhile', { strimzo_id: 'e1', progress: 60, duration: 600 }, 200],
  ['it was watched to its end', { strimzo_id: 'e2', progress: 600, duration: 600 }, 200],
  ['it was watched further', { strimzo_id: 'e2', progress: 300, duration: 600 }, 300],
])('resumes the offered episode, even if %s elsewhere', async (_what, elsewhere, progress) => {
  const page = openPage();
  void loadTitleDetail(page, 'kadal');
  asked[0].resolve({ shows: [series] });
  const begun = { strimzo_id: 'e2', progress: 200, duration: 600 };
  (await request('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: begun });
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' })).resolve(stream);
  await vi.waitFor(() => expect(getPagePlayOffer(page.getState())).toBe('resume'));

  asked.length = 0;
  const resumed = resumeTitle(page);
  (await request('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: elsewhere });
  await resumed;
  expect(page.getState()).toMatchObject({ isFullScreen: true, episodeIndex: 1, resumePoint: { progress } });
});

test('waits for the resume point of a film after an early press on Play', async () => {
  const page = openPage();
  void loadTitleDetail(page, 'film');
  asked[0].resolve({ movies: [{ ...series, content_type: 'movie', episodes: undefined }] });
  await request('REQUEST_MEDIAPROGRESS_DATA', {});
  (await request('REQUEST_VIDEOPLAYER_DATA', {})).resolve(stream);
  await vi.waitFor(() => expect(getPagePlayOffer(page.getState())).toBe('play'));

  const played = playTitle(page);
  await new Promise((resolve) => setTimeout(resolve));
  expect(page.getState().isFullScreen).toBe(false);
  const data = { strimzo_id: 's', progress: 200, duration: 600 };
  asked
    .filter(({ type }) => type === 'REQUEST_MEDIAPROGRESS_DATA')
    .forEach(({ resolve }) => resolve({ data }));
  await played;
  expect(page.getState()).toMatchObject({ isFullScreen: true, resumePoint: { progress: 200 } });
});

test.each([
  ['goes on there', { progress: 200, duration: 600 }, [200]],
  ['stays where it is, when there is none', {}, [0]],
])('when the resume point arrives after the start, the film %s', async (_what, data, places) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const page = openPage();
  const goOnAt = vi.fn();
  page.player.current = { goOnAt, onPlayPause: vi.fn() };
  void loadTitleDetail(page, 'film');
  asked[0].resolve({ movies: [{ ...series, content_type: 'movie', episodes: undefined }] });
  const place = await request('REQUEST_MEDIAPROGRESS_DATA', {});
  (await request('REQUEST_VIDEOPLAYER_DATA', {})).resolve(stream);
  await vi.waitFor(() => expect(getPagePlayOffer(page.getState())).toBe('play'));
  const played = playTitle(page);
  await vi.advanceTimersByTimeAsync(3000);
  await played;
  expect(page.getState().isFullScreen).toBe(true);

  const watchFor = (position: number) => reportMediaProgress(page, { position, status: { duration: 600 } });
  watchFor(0);
  expect(reported).toEqual([]);
  place.resolve({ data });
  await vi.waitFor(() => expect(page.getState().isResumePointUnknown).toBe(false));
  expect(goOnAt.mock.calls.flat()).toEqual(places);
  watchFor(9);
  expect(reported).toMatchObject([{ progress: 4 }]);
  vi.useRealTimers();
});

test('plays an episode that was tapped before the resume point is known', async () => {
  const page = openPage();
  void loadTitleDetail(page, 'kadal');
  asked[0].resolve({ shows: [series] });
  const place = await request('REQUEST_MEDIAPROGRESS_DATA', {});
  const played = playEpisode(page, page.getState().orderedEpisodes[1]);
  const answer = await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' });
  place.resolve({ data: { strimzo_id: 'e1', progress: 200, duration: 600 } });
  await new Promise((resolve) => setTimeout(resolve));
  answer.resolve(stream);
  await played;
  expect(page.getState()).toMatchObject({
    isFullScreen: true,
    episodeIndex: 1,
    videoMeta: { strimzoId: 'e2' },
  });
});

test('for an episode tapped before the plans have loaded, waits only for the plans', async () => {
  const page = openPage();
  void loadTitleDetail(page, 'kadal');
  asked[0].resolve({ shows: [series] });
  while (page.getState().loadStatus === 'waiting') await Promise.resolve();
  expect(page.decidedFor).toBe('');
  void playEpisode(page, page.getState().orderedEpisodes[1]);
  await request('REQUEST_MEDIAPROGRESS_DATA', {});
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' })).resolve(stream);
  await vi.waitFor(() => expect(page.getState()).toMatchObject({ isFullScreen: true, episodeIndex: 1 }));
});

test('ignores the resume point once another episode plays', async () => {
  const page = openPage();
  void loadTitleDetail(page, 'kadal');
  asked[0].resolve({ shows: [series] });
  const place = await request('REQUEST_MEDIAPROGRESS_DATA', {});
  const played = playEpisode(page, page.getState().orderedEpisodes[1]);
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' })).resolve(stream);
  await played;
  place.resolve({ data: { strimzo_id: 'e1', progress: 200, duration: 600 } });
  await new Promise((resolve) => setTimeout(resolve));
  expect(page.getState()).toMatchObject({
    isFullScreen: true,
    episodeIndex: 1,
    videoMeta: { strimzoId: 'e2' },
  });

  page.dispatch({ type: 'resumePointKnown', point: { progress: 60, duration: 600 } });
  page.dispatch({ type: 'episodeChosen', index: 2 });
  expect(page.getState().resumePoint).toBeUndefined();
});

test('turns the upgrade into Play when a bigger plan arrives after the title', async () => {
  const plan = { plan_code: 'mini', status: 'live', price: 199, providers: [{ _id: 'o', name: 'Other' }] };
  store.dispatch(setMySubscriptionPlans([plan]));
  const page = openPage();
  const unfollow = updateOfferWithPlans(page);
  void loadTitleDetail(page, 'kadal');
  asked[0].resolve({ shows: [series] });
  await vi.waitFor(() => expect(page.getState()).toMatchObject({ access: 'needsBiggerPlan' }));

  store.dispatch(setMySubscriptionPlans([{ ...plan, plan_code: 'plus', providers: [service] }]));
  await vi.waitFor(() => expect(page.getState()).toMatchObject({ access: 'inPlan' }));

  // Users who have begun the title also need an offer once their plan leaves it out.
  page.dispatch({ type: 'resumePointKnown', point: { progress: 60, duration: 600 } });
  store.dispatch(setMySubscriptionPlans([plan]));
  await vi.waitFor(() => expect(getPagePlayOffer(page.getState())).toBe('upgrade'));
  unfollow();
});

test("offers no plan for the player's next title based on its card alone", async () => {
  const plan = { plan_code: 'mini', status: 'live', price: 199, providers: [{ _id: 'o', name: 'Other' }] };
  store.dispatch(setMySubscriptionPlans([plan]));
  const page = openPage();
  const unfollow = updateOfferWithPlans(page);
  void loadTitleDetail(page, 'kadal');
  asked[0].resolve({ shows: [series] });
  await vi.waitFor(() => expect(getPagePlayOffer(page.getState())).toBe('upgrade'));

  loadOtherTitle(page, { ...series, name: 'Next' }, 'next');
  store.dispatch(setMySubscriptionPlans([{ ...plan, plan_code: 'other' }]));
  await new Promise((resolve) => setTimeout(resolve));
  expect(getPagePlayOffer(page.getState())).toBe('wait');
  unfollow();
});

test('plays the last of two tapped episodes, and reports progress under its ID', async () => {
  const page = openPage();
  void loadTitleDetail(page, 'kadal');
  // Daily shows don't number their episodes.
  const episodes = series.episodes!.map(({ strimzo_id }) => ({ strimzo_id }));
  asked[0].resolve({ shows: [{ ...series, episodes }] });
  (await request('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: {} });
  const source = (url: string) => ({ playback: [{ format: 'VOD_HLS', playback_url: url }] });
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e1' })).resolve(source('first'));
  await vi.waitFor(() => expect(page.getState().videoMeta.url).toBe('first'));

  const [, second, third] = page.getState().orderedEpisodes;
  void playEpisode(page, second);
  void playEpisode(page, third);
  const late = await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' });
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e3' })).resolve(source('third'));
  await vi.waitFor(() => expect(page.getState()).toMatchObject({ episodeIndex: 2, isFullScreen: true }));
  late.resolve(source('second'));
  await new Promise((resolve) => setTimeout(resolve));
  expect(page.getState()).toMatchObject({ episodeIndex: 2, videoMeta: { url: 'third' } });

  // While another request is in flight, the third episode is still playing.
  void playEpisode(page, second);
  reportMediaProgress(page, { position: 65, status: { duration: 600, paused: true } });
  expect(reported).toMatchObject([{ strimzo_id: 'e3', progress: 60, show_id: 's', is_watching: false }]);
});

test("selects an episode that arrives after the user has left, but doesn't play it", async () => {
  const page = openPage();
  void loadTitleDetail(page, 'kadal');
  asked[0].resolve({ shows: [series] });
  (await request('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: {} });
  const stream = { playback: [{ format: 'VOD_HLS', playback_url: 'stream' }] };
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e1' })).resolve(stream);
  await vi.waitFor(() => expect(page.getState().videoMeta.url).toBe('stream'));

  const played = playEpisode(page, page.getState().orderedEpisodes[1]);
  page.dispatch({ type: 'waitEnded' });
  (await request('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' })).resolve(stream);
  await played;
  expect(page.getState()).toMatchObject({ episodeIndex: 1, isFullScreen: false });
});

test.each([
  ['movie', null],
  ['documentary', 'd'],
  ['web-series', 'd'],
])('reports progress so that the server can find the resume point of a %s', (content_type, show_id) => {
  const item = { _id: 'd', name: 'Kadal', content_type } as TitleRecord;
  const page = createTitlePage({
    routeName: 'MovieDetail',
    params: () => ({ item }),
    navigation,
  });
  reportMediaProgress(page, { position: 65, status: { duration: 600 } });
  expect(reported).toMatchObject([{ show_id }]);
});
