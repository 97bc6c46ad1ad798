import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestServer } from '@/api/testServer';
import * as firebase from '@/platform/analytics/firebaseAnalytics';
import type { WhereToWatchEntry } from '@/constants/records';
import type { Requests } from '../dispatchRequest';

const server = await startTestServer();
const { API_APP_VERSION } = await import('@/api/appConfig');
const { store } = await import('../store');
const { dispatchRequest } = await import('../dispatchRequest');
const { authStorage } = await import('@/api/authStorage');
const { setUserProfileId } = await import('../actions/user');
const { movieDetailsSuccess } = await import('../actions/titles');

vi.mock('@/platform/analytics/firebaseAnalytics', { spy: true });

/** The types of the actions that reached the reducers, in order. */
const dispatchedTypes = vi.hoisted((): string[] => []);
vi.mock('../reducers/sync', async (original) => {
  const { syncReducer } = await original<typeof import('../reducers/sync')>();
  return {
    syncReducer: Object.assign((state: never, action: { type: string }) => {
      dispatchedTypes.push(action.type);
      return syncReducer(state, action);
    }, syncReducer),
  };
});

beforeEach(async () => {
  vi.clearAllMocks();
  server.requests.length = 0;
  await authStorage.setAuthData({ clientId: 'kx-7' }, 'token-7');
  store.dispatch(setUserProfileId({ userProfileID: '"kx-7"' }));
  dispatchedTypes.length = 0;
});
afterAll(() => server.close());

const createWatchOption = (name: string): WhereToWatchEntry => ({ provider: { _id: 'p1', name } });
const createPlaybackRequest = (contentType: string, activeProvider?: WhereToWatchEntry) => ({
  activeProvider,
  strimzoId: 's1',
  contentType,
  clientId: '"kx-7"',
  country: 'India',
});
const formatLastRequest = () => {
  const { method, url } = server.getLastRequest();
  return `${method} ${url.replace(/randomId=[1-9]\d{0,3}\b/, 'randomId=#')}`;
};

test("the raw response doesn't overwrite the record that the page has prepared", async () => {
  server.respondWith({ body: { movies: [{ _id: 'm1', name: 'raw' }] } });
  const { movies } = await dispatchRequest('INITIATE_FETCH_MOVIE_DETAIL', { seoUrl: 'm1' });
  store.dispatch(movieDetailsSuccess({ data: { ...movies![0], name: 'prepared', liked: true } }));

  // If the raw response were dispatched late, it would replace the record.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(dispatchedTypes).toEqual([
    'INITIATE_FETCH_MOVIE_DETAIL',
    'FETCH_MOVIE_DETAIL_SUCCESS',
    'FETCH_MOVIE_DETAIL_SUCCESS',
  ]);
  expect(store.getState().movieOrShowDetails.movieOrShowDetail.data.data).toMatchObject({
    name: 'prepared',
    liked: true,
  });
});

const searchQuery = {
  query: 'a&b #1',
  limit: 10,
  language: 'Hindi,Tamil',
  page: 2,
  type: 'movie',
  source: 'x',
};
const storyQuery = {
  ...searchQuery,
  type: 'story',
  source: 'all',
  sort_by: 'recent',
  filterType: 'story' as const,
};
const likeBody = { device_id: 'd', show_pref: 's9', content_type: 'show' };
const createProgressRequest = (content_type: string) => ({
  data: { content_type, strimzo_id: 's1', _id: 'i1' },
  clientId: 'kx-7',
});

test.each([
  [
    'a series without a streaming service',
    'GET /content/v3.1/mobile/show/seo/url?seoUrl=a%26b',
    () => dispatchRequest('INITIATE_FETCH_SHOW_DETAIL', { seoUrl: 'a&b', providerId: '' }),
  ],
  [
    'a film on a streaming service',
    'GET /content/v3.1/mobile/movie/seo/url?seoUrl=a&provider_id=p1',
    () => dispatchRequest('INITIATE_FETCH_MOVIE_DETAIL', { seoUrl: 'a', providerId: 'p1' }),
  ],
  [
    "a short film's trailer",
    'GET /content/v2.1/mobile/videoplayer/trailer',
    () =>
      dispatchRequest('REQUEST_DOCUBAY_DATA', createPlaybackRequest('short_film', createWatchOption('Any'))),
    { content_type: 'movie', provider: 'p1', auth: 'token-7', authorization: 'Bearer sample-app-key' },
  ],
  [
    'the stream of a film',
    'GET /content/v4.1/mobile/videoplayer/videoplayer',
    () =>
      dispatchRequest('REQUEST_VIDEOPLAYER_DATA', createPlaybackRequest('movie', createWatchOption('Any'))),
    { strimzo_id: 's1', client_id: 'kx-7', country: 'India', authorization: undefined },
  ],
  [
    'the progress of a match',
    'GET /content/v3.1/mobile/mediaprogress?strimzo_id=s1&randomId=#',
    () => dispatchRequest('REQUEST_MEDIAPROGRESS_DATA', createProgressRequest('sport')),
  ],
  [
    'the progress of a documentary',
    'GET /content/v3.1/mobile/mediaprogress/show-progress?randomId=#&show_id=i1',
    () => dispatchRequest('REQUEST_MEDIAPROGRESS_DATA', createProgressRequest('documentary')),
  ],
  [
    'similar titles',
    'GET /content/v2.1/mobile/mediaprogress/similar?strimzo_id=s1&type=movie&limit=9',
    () =>
      dispatchRequest('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', {
        strimzo_id: 's1',
        type: 'movie',
        limit: 9,
      }),
    { client_id: 'kx-7', user_id: '', auth: '', appversion: API_APP_VERSION },
  ],
  [
    'a like',
    'POST /content/v3/mobile/like/add-like',
    () => dispatchRequest('INITIATE_LIKE_MOVIE', likeBody),
    { client_id: 'kx-7', user_id: 'kx-7', auth: 'token-7' },
  ],
  [
    'a new search',
    'GET /content/v4/mobile/search/all?query=a%26b%20%231&language=&limit=10&page=1&type=all&source=all',
    () => dispatchRequest('INITIATE_SEARCH', searchQuery),
  ],
  [
    'a search for films',
    'GET /content/v4/mobile/search/all?query=a%26b%20%231&limit=10&language=Hindi%2CTamil&page=2&type=movie&source=all',
    () => dispatchRequest('INITIATE_FILTER_SEARCH', searchQuery),
  ],
  [
    'a search for stories',
    'GET /content/v4/mobile/search/all?query=a&limit=10&language=Hindi%2CTamil&page=2&type=story&source=all&sort_by=recent',
    () => dispatchRequest('INITIATE_FILTER_SEARCH', { ...storyQuery, query: 'a' }),
  ],
  [
    'more stories',
    'GET /content/v3.1/mobile/search/all?query=a&limit=10&type=story&source=all',
    () =>
      dispatchRequest('INITIATE_FILTER_MORE_SEARCH_BY_TYPE', {
        query: 'a',
        limit: 10,
        type: 'story',
        source: 'all',
        isVoice: true,
      }),
  ],
  [
    'more films',
    'GET /content/v3/mobile/search/api/v3.1/mobile/search/v1.1/searchlist?query=a&limit=10&type=movie',
    () =>
      dispatchRequest('INITIATE_FILTER_MORE_SEARCH_BY_TYPE', {
        query: 'a',
        limit: 10,
        type: 'movie',
        usersUniqueId: 'u',
      }),
  ],
  [
    'more results of all types',
    'GET /recommend/api/v3.1/mobile/search/v1.1/autocomplete-plain?query=a&limit=10&isVoice=true&usersUniqueId=u',
    () =>
      dispatchRequest('INITIATE_LOAD_MORE_SEARCH', {
        query: 'a',
        limit: 10,
        isVoice: true,
        usersUniqueId: 'u',
      }),
  ],
  [
    'the trending titles',
    'GET /content/v2.1/mobile/ranking?randomId=#&module_name=Home&limit=25',
    () => dispatchRequest('INITIATE_TRENDING_SEARCH', { module_name: 'Home', limit: 25 }),
    { authorization: 'Bearer sample-search-key', device_id: undefined },
  ],
  [
    'the genres, without a platform',
    'GET /content/v3/mobile/genre?limit=35',
    () => dispatchRequest('INITIATE_FETCH_ALL_GENRES_LIST', { limit: 35, platform: 'android' }),
    { authorization: undefined },
  ],
])(
  'sends the right request for %s',
  async (_case, expected, sendRequest, headers: Record<string, string | undefined> = {}) => {
    server.respondWith({ body: { ok: true } });
    await sendRequest();
    expect(formatLastRequest()).toBe(expected);
    for (const [name, value] of Object.entries(headers))
      expect(server.getLastRequest().headers[name]).toBe(value);
  },
);

const filmPlaybackRequest = createPlaybackRequest('movie', createWatchOption('Any'));
const removal = { id: 't1', contentType: 'movie' };
type Exchange = {
  type: keyof Requests;
  payload: object;
  response: Parameters<typeof server.respondWith>[0];
  /** What the promise resolves with, or `{ rejected: … }`. */
  outcome: unknown;
  /** The types of the actions that follow. */
  followedBy?: string[];
};
test.each<[title: string, exchange: Exchange]>([
  [
    'rejects a request for a series if the response is empty',
    {
      type: 'INITIATE_FETCH_SHOW_DETAIL',
      payload: { seoUrl: 'a' },
      response: { body: {} },
      outcome: { rejected: {} },
    },
  ],
  [
    'dispatches a failure if the request for a film fails with status 500',
    {
      type: 'INITIATE_FETCH_MOVIE_DETAIL',
      payload: { seoUrl: 'a' },
      response: { status: 500 },
      outcome: {
        rejected: expect.objectContaining({ response: expect.objectContaining({ status: 500 }) }),
      },
      followedBy: ['FETCH_MOVIE_DETAIL_FAILURE'],
    },
  ],
  [
    'resolves with the reason if a stream is refused',
    {
      type: 'REQUEST_VIDEOPLAYER_DATA',
      payload: filmPlaybackRequest,
      response: { status: 403, body: { message: 'Not allowed' } },
      outcome: { message: 'Not allowed' },
      followedBy: ['RECEIVE_VIDEOPLAYER_DATA'],
    },
  ],
  [
    'rejects a request for a stream if the connection fails',
    {
      type: 'REQUEST_VIDEOPLAYER_DATA',
      payload: filmPlaybackRequest,
      response: { drop: true },
      outcome: { rejected: undefined },
    },
  ],
  [
    'rejects a request for a stream without a service',
    {
      type: 'REQUEST_VIDEOPLAYER_DATA',
      payload: createPlaybackRequest('movie'),
      response: {},
      outcome: { rejected: undefined },
    },
  ],
  [
    'rejects a request for a series trailer from DocuBay, which has none',
    {
      type: 'REQUEST_DOCUBAY_DATA',
      payload: createPlaybackRequest('show', createWatchOption('DocuBay')),
      response: { body: { ok: true } },
      outcome: { rejected: undefined },
    },
  ],
  [
    'resolves with the error if the server has no progress for a title',
    {
      type: 'REQUEST_MEDIAPROGRESS_DATA',
      payload: createProgressRequest('movie'),
      response: { status: 404 },
      outcome: expect.not.objectContaining({ data: expect.anything() }),
      followedBy: ['RECEIVE_MEDIAPROGRESS_DATA'],
    },
  ],
  [
    'stores a like, and resolves with its ID',
    {
      type: 'INITIATE_LIKE_MOVIE',
      payload: likeBody,
      response: { body: { _id: 'l1', show_pref: 's9' } },
      outcome: 'l1',
      followedBy: ['LIKE_MOVIE_SUCCESS', 'LIKE_MOVIE'],
    },
  ],
  [
    'rejects the removal of a like if the response is empty',
    {
      type: 'INITIATE_REMOVE_LIKE_MOVIE',
      payload: removal,
      response: {},
      outcome: { rejected: '' },
    },
  ],
  [
    'dispatches a failure if the response to a watchlist removal is empty',
    {
      type: 'INITIATE_REMOVE_FROM_WATCHLIST_MOVIE',
      payload: removal,
      response: {},
      outcome: { rejected: '' },
      followedBy: ['REMOVE_FROM_WATCHLIST_MOVIE_FAILURE'],
    },
  ],
  [
    'dispatches a failure if the server returns no list of services',
    {
      type: 'INITIATE_FETCH_SERVICE_PROVIDERS_LIST',
      payload: { limit: 15 },
      response: { body: {} },
      outcome: { rejected: {} },
      followedBy: ['FETCH_SERVICE_PROVIDERS_FAILURE'],
    },
  ],
])('%s', async (_title, { type, payload, response, outcome, followedBy = [] }) => {
  server.respondWith(response);
  const result = await dispatchRequest(type, payload as never).catch((rejected: unknown) => ({ rejected }));
  expect(result).toEqual(outcome);
  expect(dispatchedTypes).toEqual([type, ...followedBy]);
});

test('sends `params`, and passes the response to `resolve`, if the payload has both', async () => {
  server.respondWith({ body: { rank: [] } });
  const response = await new Promise((resolve, reject) =>
    store.dispatch({
      type: 'INITIATE_TRENDING_SEARCH',
      payload: { params: { limit: 25 }, resolve, reject },
    } as { type: string }),
  );
  expect(response).toMatchObject({ rank: [] });
  expect(formatLastRequest()).toBe('GET /content/v2.1/mobile/ranking?randomId=#&limit=25');
});

test.each([
  ['reports empty results for a typed search', 'INITIATE_SEARCH', {}, ['search_no_suggestion_shown']],
  [
    'reports empty results for a voice search',
    'INITIATE_SEARCH',
    { isVoice: true },
    ['voice_search_no_suggestion_shown'],
  ],
  [
    'reports an empty first page on a search tab',
    'INITIATE_FILTER_SEARCH',
    { page: '1' },
    ['search_no_suggestion_shown'],
  ],
  ["doesn't report an empty later page on a search tab", 'INITIATE_FILTER_SEARCH', { page: 2 }, []],
] as const)('%s', async (_case, type, query, events) => {
  server.respondWith({ body: { result: [], currentPage: 1 } });
  await dispatchRequest(type, { query: 'zzz', limit: 10, usersUniqueId: 'kx-7', ...query });
  expect(vi.mocked(firebase.logEvent).mock.calls.map(([name]) => name)).toEqual(events);
  const isAnalyticsRequest = ({ url }: { url: string }) => url.endsWith('/mobile/analytics/');
  if (!events.length) return expect(server.requests.some(isAnalyticsRequest)).toBe(false);
  await vi.waitFor(() => expect(server.requests.some(isAnalyticsRequest)).toBe(true));
  expect(JSON.parse(server.requests.find(isAnalyticsRequest)!.text)).toMatchObject({
    event: events[0],
    details: { page_name: 'SearchTab', keyword: 'zzz' },
    context: { user_id: 'kx-7' },
  });
});

test('completes other requests when one fails', async () => {
  server.respondWith(({ url }) =>
    url.includes('broken') ? { drop: true } : { body: { shows: [{ _id: 's' }] } },
  );
  const requests = ['one', 'broken', 'two'].map((seoUrl) =>
    dispatchRequest('INITIATE_FETCH_SHOW_DETAIL', { seoUrl }),
  );
  const outcomes = await Promise.allSettled(requests);
  expect(outcomes.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled']);
  await expect(dispatchRequest('INITIATE_FETCH_SHOW_DETAIL', { seoUrl: 'three' })).resolves.toBeTruthy();
});
