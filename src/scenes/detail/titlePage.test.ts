import { beforeEach, expect, test, vi } from 'vitest';
import { toggleDislike, toggleLike } from '@/account/titles/userListChanges';
import type { TitleDetailParams } from '@/constants/pageParams';
import type { TitleRecord } from '@/constants/records';
import { subscriptionPlanCarsuelData } from '@/store/actions/titles';
import { setMySubscriptionPlans, setPremiumUser, setUserProfileId } from '@/store/actions/user';
import { store } from '@/store/store';
import type { AppNavigation } from '@/utils/appNavigation';
import { switchToTitle, loadTitleDetail, refreshTitle, syncTitleToStore } from './loadTitleDetail';
import { playEpisode, playNextEpisode, playTitle, resumeTitle } from './play/playActions';
import { getPlayButtonState } from './play/playOffer';
import { keepPlayOfferUpToDate } from './play/preparePlayback';
import { reportMediaProgress } from './play/watchProgress';
import { createTitlePage } from './titlePage';

type PendingRequest = {
  type: string;
  payload: Record<string, string>;
  resolve(response: unknown): void;
  reject(reason: Error): void;
};
const { requests, progressReports } = vi.hoisted(() => ({
  requests: [] as PendingRequest[],
  progressReports: [] as Record<string, unknown>[],
}));
vi.mock('@/store/dispatchRequest', () => ({
  dispatchRequest: (type: string, payload: never) =>
    new Promise((resolve, reject) => requests.push({ type, payload, resolve, reject })),
}));
vi.mock('@/account/recommendationEvents');
vi.mock('@react-navigation/native', () => ({}));
vi.mock('@/components/player/mediaProgressRuntime', () => ({
  mediaProgressRuntime: (update: Record<string, unknown>) => progressReports.push(update),
  waitForProgressReports: async () => {},
}));

const DAY = 24 * 3_600_000;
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

const film: TitleRecord = { ...series, content_type: 'movie', episodes: undefined };

const navigation = { isFocused: () => true } as AppNavigation;
const openPage = (params: Partial<TitleDetailParams> = {}) =>
  createTitlePage({ routeName: 'MovieDetail', params: () => params, navigation });
/** Opens a page, and sends the response to its request for the title. */
function openPageAndRespond(response: { movies: TitleRecord[] } | { shows: TitleRecord[] }) {
  const page = openPage();
  void loadTitleDetail(page);
  requests[0].resolve(response);
  return page;
}
const waitForRequest = (type: string, fields: Record<string, string>) =>
  vi.waitFor(() => {
    const request = requests.find(
      (pending) =>
        pending.type === type &&
        Object.entries(fields).every(([name, value]) => pending.payload[name] === value),
    );
    if (!request) throw new Error(`${type} was not requested`);
    return request;
  });

beforeEach(() => {
  requests.length = 0;
  progressReports.length = 0;
  store.dispatch(setUserProfileId({ userProfileID: 'kx-7' }));
  store.dispatch(setPremiumUser({ isPremiumUser: true }));
  store.dispatch(subscriptionPlanCarsuelData([{ providers: [service] }]));
  const expiry = new Date(Date.now() + 10 * DAY).toISOString();
  store.dispatch(setMySubscriptionPlans([{ status: 'live', price: 499, expiry, providers: [service] }]));
});

test('ignores a late response for the previous title', async () => {
  const page = openPage();
  void loadTitleDetail(page, 'old');
  void loadTitleDetail(page, 'new');
  const [oldRequest, newRequest] = requests;
  newRequest.resolve({ movies: [{ _id: '2', name: 'New' }] });
  oldRequest.resolve({ movies: [{ _id: '1', name: 'Old' }] });
  await vi.waitFor(() => expect(page.getState().titleData.name).toBe('New'));
  await Promise.resolve();
  expect(page.getState().titleData.name).toBe('New');
});

test.each([
  ['no title', [], true],
  ['a title without a name', [{ _id: 's' }], false],
])("shows the card's data, if any, when the response has %s", async (_case, shows, isNotFound) => {
  const pageFromLink = openPage();
  const pageFromCard = openPage({ item: series });
  for (const page of [pageFromLink, pageFromCard]) void loadTitleDetail(page);
  requests.forEach(({ resolve }) => resolve({ shows }));
  await vi.waitFor(() => expect(pageFromCard.getState().loadStatus).toBe('cardOnly'));
  expect(pageFromLink.getState()).toMatchObject({ loadStatus: 'failed', isNotFound });
  expect(pageFromCard.getState()).toMatchObject({ titleData: { name: 'Kadal' } });
});

test("a refresh completes a page that only shows its card's data", async () => {
  const page = openPage({ item: series });
  void loadTitleDetail(page);
  requests[0].resolve({ shows: [{ _id: 's' }] });
  await vi.waitFor(() => expect(page.getState().loadStatus).toBe('cardOnly'));

  void refreshTitle(page);
  requests[1].resolve({ shows: [series] });
  (await waitForRequest('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {})).resolve({ result: [{ _id: 'a' }] });
  await vi.waitFor(() =>
    expect(page.getState()).toMatchObject({ loadStatus: 'loaded', similarTitles: [{ _id: 'a' }] }),
  );
});

test('shows a title with an empty name', async () => {
  const page = openPageAndRespond({ shows: [{ _id: 's', name: '' }] });
  await vi.waitFor(() =>
    expect(page.getState()).toMatchObject({ loadStatus: 'loaded', titleData: { _id: 's' } }),
  );
});

test('keeps a dislike given while the title was loading', async () => {
  const page = openPage({ item: series });
  void loadTitleDetail(page);
  await toggleDislike(page.getState().titleData);
  requests[0].resolve({ shows: [series] });
  (await waitForRequest('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {})).reject(new Error('502'));
  await vi.waitFor(() => expect(page.getState().similarTitles).toEqual([]));
  expect(page.getState()).toMatchObject({
    loadStatus: 'loaded',
    titleData: { name: 'Kadal', disliked: true },
  });
});

test('lists each similar title only once', async () => {
  const page = openPageAndRespond({ shows: [series] });
  const result = [{ _id: 'a' }, { _id: 'b' }, { _id: 'a' }];
  (await waitForRequest('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {})).resolve({ result });
  await vi.waitFor(() => expect(page.getState().similarTitles).toMatchObject(result.slice(0, 2)));
});

test('keeps the open title in the store when responses for other pages arrive', async () => {
  const page = openPage();
  const stopSync = syncTitleToStore(page);
  void loadTitleDetail(page);
  requests[0].resolve({ movies: [{ _id: 'f', name: 'Patang' }] });
  (await waitForRequest('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {})).resolve({ result: [{ _id: 'a' }] });
  await vi.waitFor(() => expect(page.getState().similarTitles).toHaveLength(1));
  await toggleLike(page.getState().titleData);

  const otherResponses: [type: string, body: object][] = [
    ['FETCH_MOVIE_DETAIL_SUCCESS', { movies: [{ _id: 'g', name: 'Kadal' }] }],
    ['FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS', { result: [{ _id: 'b' }] }],
  ];
  for (const [type, data] of otherResponses) store.dispatch({ type, payload: { data } });
  expect(store.getState().movieOrShowDetails.movieOrShowDetail).toMatchObject({
    data: { data: { name: 'Patang', liked: true } },
    similarMoviesOrShows: { data: [{ _id: 'a' }], loading: false },
  });
  stopSync();
});

test.each([
  ['the next episode after a finished one', 'e2', 2],
  ['the first episode again after the last one', 'e3', 0],
])('offers %s', async (_case, strimzo_id, episodeIndex) => {
  const page = openPageAndRespond({ shows: [series] });
  const savedProgress = { strimzo_id, progress: 595, duration: 600 };
  (await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: savedProgress });
  await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: `e${episodeIndex + 1}` });
  expect(page.getState()).toMatchObject({ episodeIndex, resumePoint: undefined });
});

const streamResponse = { playback: [{ format: 'VOD_HLS', playback_url: 'stream' }] };

/** Opens the page of a series, and waits until Play can start its first episode. */
async function openPlayableSeries() {
  const page = openPageAndRespond({ shows: [series] });
  (await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: {} });
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e1' })).resolve(streamResponse);
  await vi.waitFor(() => expect(page.getState().videoMeta.url).toBe('stream'));
  return page;
}

test.each([
  [
    'offers the newest episode of a weekly series again if the next one is unavailable',
    { success: false, message: 'Content not found' },
    1,
  ],
  ['offers the next episode of a weekly series if the service shows it early', streamResponse, 2],
])('%s', async (_case, response, episodeIndex) => {
  const episodes = series.episodes!.map((episode, week) => ({
    ...episode,
    air_date: new Date(Date.now() + (week * 7 - 10) * DAY).toISOString().slice(0, 10),
  }));
  const page = openPageAndRespond({ shows: [{ ...series, episodes }] });
  const savedProgress = { strimzo_id: 'e2', progress: 595, duration: 600 };
  (await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: savedProgress });
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e3' })).resolve(response);
  requests.length = 0;
  const strimzoId = `e${episodeIndex + 1}`;
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId })).resolve(streamResponse);
  await vi.waitFor(() => expect(getPlayButtonState(page.getState())).toBe('play'));
  expect(page.getState()).toMatchObject({ episodeIndex, resumePoint: undefined });

  requests.length = 0;
  page.dispatch({ type: 'episodeChosen', index: 1 });
  const nextEpisode = playNextEpisode(page);
  if (episodeIndex === 2)
    (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId })).resolve(streamResponse);
  await nextEpisode;
  expect(page.getState()).toMatchObject({ episodeIndex, resumePoint: undefined });
});

test.each([
  [
    'at the same position if another device has played a different episode',
    200,
    { strimzo_id: 'e1', progress: 60, duration: 600 },
  ],
  [
    'at the same position if another device has finished the episode',
    200,
    { strimzo_id: 'e2', progress: 600, duration: 600 },
  ],
  ['where another device stopped the episode', 300, { strimzo_id: 'e2', progress: 300, duration: 600 }],
])('resumes %s', async (_case, progress, progressOnOtherDevice) => {
  const page = openPageAndRespond({ shows: [series] });
  const savedProgress = { strimzo_id: 'e2', progress: 200, duration: 600 };
  (await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: savedProgress });
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' })).resolve(streamResponse);
  await vi.waitFor(() => expect(getPlayButtonState(page.getState())).toBe('resume'));

  requests.length = 0;
  const playback = resumeTitle(page);
  (await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: progressOnOtherDevice });
  await playback;
  expect(page.getState()).toMatchObject({ isFullScreen: true, episodeIndex: 1, resumePoint: { progress } });
});

test('waits for the resume point if the user taps Play before it arrives', async () => {
  const page = openPageAndRespond({ movies: [film] });
  await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {});
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', {})).resolve(streamResponse);
  await vi.waitFor(() => expect(getPlayButtonState(page.getState())).toBe('play'));

  const playback = playTitle(page);
  await new Promise((resolve) => setTimeout(resolve));
  expect(page.getState().isFullScreen).toBe(false);
  const data = { strimzo_id: 's', progress: 200, duration: 600 };
  requests
    .filter(({ type }) => type === 'REQUEST_MEDIAPROGRESS_DATA')
    .forEach(({ resolve }) => resolve({ data }));
  await playback;
  expect(page.getState()).toMatchObject({ isFullScreen: true, resumePoint: { progress: 200 } });
});

test.each([
  ['has jumped to its resume point', { progress: 200, duration: 600 }, [200]],
  ['turns out to have no resume point', {}, [0]],
])('reports no progress until the film %s', async (_case, data, positions) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const page = openPageAndRespond({ movies: [film] });
  const resumeFrom = vi.fn();
  page.player.current = { resumeFrom, onPlayPause: vi.fn() };
  const progressRequest = await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {});
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', {})).resolve(streamResponse);
  await vi.waitFor(() => expect(getPlayButtonState(page.getState())).toBe('play'));
  const playback = playTitle(page);
  await vi.advanceTimersByTimeAsync(3000);
  await playback;
  expect(page.getState().isFullScreen).toBe(true);

  const reportPosition = (position: number) =>
    reportMediaProgress(page, { position, status: { duration: 600 } });
  reportPosition(0);
  expect(progressReports).toEqual([]);
  progressRequest.resolve({ data });
  await vi.waitFor(() => expect(page.getState().isResumePointPending).toBe(false));
  expect(resumeFrom.mock.calls.flat()).toEqual(positions);
  reportPosition(9);
  expect(progressReports).toMatchObject([{ progress: 4 }]);
  vi.useRealTimers();
});

test('plays an episode that was tapped before the resume point arrived', async () => {
  const page = openPageAndRespond({ shows: [series] });
  const progressRequest = await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {});
  const playback = playEpisode(page, page.getState().orderedEpisodes[1]);
  const playbackRequest = await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' });
  progressRequest.resolve({ data: { strimzo_id: 'e1', progress: 200, duration: 600 } });
  await new Promise((resolve) => setTimeout(resolve));
  playbackRequest.resolve(streamResponse);
  await playback;
  expect(page.getState()).toMatchObject({
    isFullScreen: true,
    episodeIndex: 1,
    videoMeta: { strimzoId: 'e2' },
  });
});

test("plays an episode tapped before the page knows whether the user's plan covers it", async () => {
  const page = openPageAndRespond({ shows: [series] });
  while (page.getState().loadStatus === 'loading') await Promise.resolve();
  expect(page.playOfferKey).toBe('');
  void playEpisode(page, page.getState().orderedEpisodes[1]);
  await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {});
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' })).resolve(streamResponse);
  await vi.waitFor(() => expect(page.getState()).toMatchObject({ isFullScreen: true, episodeIndex: 1 }));
});

test('ignores a resume point that arrives after another episode has started', async () => {
  const page = openPageAndRespond({ shows: [series] });
  const progressRequest = await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {});
  const playback = playEpisode(page, page.getState().orderedEpisodes[1]);
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' })).resolve(streamResponse);
  await playback;
  progressRequest.resolve({ data: { strimzo_id: 'e1', progress: 200, duration: 600 } });
  await new Promise((resolve) => setTimeout(resolve));
  expect(page.getState()).toMatchObject({
    isFullScreen: true,
    episodeIndex: 1,
    videoMeta: { strimzoId: 'e2' },
  });
});

test('forgets the resume point when another episode is chosen', () => {
  const page = openPage();
  page.dispatch({ type: 'resumePointUpdated', point: { progress: 60, duration: 600 } });
  page.dispatch({ type: 'episodeChosen', index: 2 });
  expect(page.getState().resumePoint).toBeUndefined();
});

test("updates the Play button when the user's plan changes", async () => {
  const plan = { plan_code: 'mini', status: 'live', price: 199, providers: [{ _id: 'o', name: 'Other' }] };
  store.dispatch(setMySubscriptionPlans([plan]));
  const page = openPage();
  const unsubscribe = keepPlayOfferUpToDate(page);
  void loadTitleDetail(page, 'kadal');
  requests[0].resolve({ shows: [series] });
  await vi.waitFor(() => expect(page.getState()).toMatchObject({ access: 'needsUpgrade' }));

  store.dispatch(setMySubscriptionPlans([{ ...plan, plan_code: 'plus', providers: [service] }]));
  await vi.waitFor(() => expect(page.getState()).toMatchObject({ access: 'inPlan' }));

  // Users who have started the title also get an offer once their plan no longer includes it.
  page.dispatch({ type: 'resumePointUpdated', point: { progress: 60, duration: 600 } });
  store.dispatch(setMySubscriptionPlans([plan]));
  await vi.waitFor(() => expect(getPlayButtonState(page.getState())).toBe('upgrade'));
  unsubscribe();
});

test('offers no plan for the next title until its data has loaded', async () => {
  const plan = { plan_code: 'mini', status: 'live', price: 199, providers: [{ _id: 'o', name: 'Other' }] };
  store.dispatch(setMySubscriptionPlans([plan]));
  const page = openPage();
  const unsubscribe = keepPlayOfferUpToDate(page);
  void loadTitleDetail(page, 'kadal');
  requests[0].resolve({ shows: [series] });
  await vi.waitFor(() => expect(getPlayButtonState(page.getState())).toBe('upgrade'));

  switchToTitle(page, { ...series, name: 'Next' }, 'next');
  store.dispatch(setMySubscriptionPlans([{ ...plan, plan_code: 'other' }]));
  await new Promise((resolve) => setTimeout(resolve));
  expect(getPlayButtonState(page.getState())).toBe('pending');
  unsubscribe();
});

test('plays the second of two episodes tapped in quick succession', async () => {
  // Daily shows don't number their episodes.
  const episodes = series.episodes!.map(({ strimzo_id }) => ({ strimzo_id }));
  const page = openPageAndRespond({ shows: [{ ...series, episodes }] });
  (await waitForRequest('REQUEST_MEDIAPROGRESS_DATA', {})).resolve({ data: {} });
  const createStreamResponse = (url: string) => ({ playback: [{ format: 'VOD_HLS', playback_url: url }] });
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e1' })).resolve(
    createStreamResponse('first'),
  );
  await vi.waitFor(() => expect(page.getState().videoMeta.url).toBe('first'));

  const [, second, third] = page.getState().orderedEpisodes;
  void playEpisode(page, second);
  void playEpisode(page, third);
  const secondRequest = await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' });
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e3' })).resolve(
    createStreamResponse('third'),
  );
  await vi.waitFor(() => expect(page.getState()).toMatchObject({ episodeIndex: 2, isFullScreen: true }));
  secondRequest.resolve(createStreamResponse('second'));
  await new Promise((resolve) => setTimeout(resolve));
  expect(page.getState()).toMatchObject({ episodeIndex: 2, videoMeta: { url: 'third' } });
});

test('keeps reporting the progress of the current episode while another one is loading', async () => {
  const page = await openPlayableSeries();
  const [, second, third] = page.getState().orderedEpisodes;
  const playback = playEpisode(page, third);
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e3' })).resolve(streamResponse);
  await playback;

  void playEpisode(page, second);
  reportMediaProgress(page, { position: 65, status: { duration: 600, paused: true } });
  expect(progressReports).toMatchObject([
    { strimzo_id: 'e3', progress: 60, show_id: 's', is_watching: false },
  ]);
});

test("doesn't play an episode whose stream arrives after the user leaves", async () => {
  const page = await openPlayableSeries();
  const playback = playEpisode(page, page.getState().orderedEpisodes[1]);
  page.dispatch({ type: 'playRequestEnded' });
  (await waitForRequest('REQUEST_VIDEOPLAYER_DATA', { strimzoId: 'e2' })).resolve(streamResponse);
  await playback;
  expect(page.getState()).toMatchObject({ episodeIndex: 1, isFullScreen: false });
});

test.each([
  ['movie', 'without a show ID', null],
  ['documentary', 'with its own ID as the show ID', 'd'],
  ['web-series', 'with its own ID as the show ID', 'd'],
])('for a %s, reports progress %s', (content_type, _case, show_id) => {
  const page = openPage({ item: { _id: 'd', name: 'Kadal', content_type } });
  reportMediaProgress(page, { position: 65, status: { duration: 600 } });
  expect(progressReports).toMatchObject([{ show_id }]);
});
