import { afterAll, expect, test } from 'vitest';
import { contentRoutes } from './content/routes.mjs';
import { documentedRequests, describeUndocumentedParts } from './documentedRequests.mjs';
import { locationRoutes } from './location.mjs';
import { startSampleServer } from './server.mjs';
import { signOnRoutes } from './signOn.mjs';

const server = await startSampleServer({ quiet: true });
// As in the browser, the app sends its requests to the server that the page came from.
(window as unknown as { happyDOM: { setURL(url: string): void } }).happyDOM.setURL(`${server.url}/`);
const { corvidApi: corvid } = await import('@/api/corvidApi');
const { ssoApi } = await import('@/api/signOnClient');
const { authStorage } = await import('@/api/authStorage');
const { constUrls } = await import('@/api/constUrls');
const { httpRequest } = await import('@/api/httpRequest');
const { dispatchRequest } = await import('@/store/dispatchRequest');

afterAll(() => server.close());

const fetchControlData = async (path: string) => (await fetch(`${server.url}/control/${path}`)).json();

const platform = 'android';
const preference = { device_id: 'd', movie_pref: 'm1', content_type: 'movie' };
const firstPage = { page: 1, limit: 5 };
const { data: moviesResponse } = await corvid.getAllMovies(firstPage);
const movie = moviesResponse!.data.movies![0];
const { data: showsResponse } = await corvid.getAllShows(firstPage);
const show = showsResponse!.data.shows![0];
const newsPage = { content_type: 'news', source: '', responseType: 'full', limit: 10, page: 1 };

// The operations of `corvidApi` that pages use, with the field that they need from the response, if any.
test.each([
  ['fetchRecommendationsV3', () => corvid.fetchRecommendationsV3({ page: 1 }), 'result'],
  ['fetchPostOnboardingRecommendations', () => corvid.fetchPostOnboardingRecommendations({}), 'result'],
  [
    'getSimilarMoviesOrShows',
    () => corvid.getSimilarMoviesOrShows({ seokey: movie.seo_url, type: 'movie', responseType: 'full' }),
    'result',
  ],
  ['getTimetokillMovies', () => corvid.getTimetokillMovies({ page: 1 }), 'result'],
  ['becauseYouWatched', () => corvid.becauseYouWatched({ page: 1, limit: 15 }), 'rank'],
  ['getWidgetList', () => corvid.getWidgetList({ menu: 'Home', platform }), 'result'],
  [
    'getSectionData',
    () => corvid.getSectionData({ module_name: 'Home', platform, section: 'Trending', limit: 5 }),
    'rank',
  ],
  [
    'getOnboardingMovies',
    () => corvid.getOnboardingMovies({ module_name: 'Onboarding', section: 'Movies & Shows', limit: 25 }),
    'rank',
  ],
  [
    'getPlusStreaming',
    () => corvid.getPlusStreaming({ limit: 5, module_name: 'Providers', platform }),
    'rank',
  ],
  ['getSyncTriggerTime', () => corvid.getSyncTriggerTime(), 'sync'],
  ['getMovieDetailsBySeoURL', () => corvid.getMovieDetailsBySeoURL(movie.seo_url!), 'movies'],
  ['getShowDetailsBySeoURL', () => corvid.getShowDetailsBySeoURL(show.seo_url!), 'shows'],
  ['getMovieDetailsById', () => corvid.getMovieDetailsById(movie._id!), 'movies'],
  ['getShowDetailsById', () => corvid.getShowDetailsById(show._id!), 'shows'],
  ['getCriticsReview', () => corvid.getCriticsReview({ id: movie._id!, ...firstPage }), 'result'],
  ['fetchNewRelease', () => corvid.fetchNewRelease(firstPage), ''],
  ['getAllGenres', () => corvid.getAllGenres({ limit: 35 }), 'genres'],
  ['getAllLanguages', () => corvid.getAllLanguages({ limit: 20, platform }), 'languages'],
  ['getOTTProviders', () => corvid.getOTTProviders({ limit: 20, platform }), 'providers'],
  ['getCastsForOnboarding', () => corvid.getCastsForOnboarding({ limit: 9, section: 'Cast' }), 'onboard'],
  ['getCrewsForOnboarding', () => corvid.getCrewsForOnboarding({ limit: 9, section: 'Crew' }), 'onboard'],
  ['globalSearchActors', () => corvid.globalSearchActors({ query: 'a', type: 'short_film' }), 'result'],
  ['addWatchlist', () => corvid.addWatchlist(preference), ''],
  ['deleteWatchlist', () => corvid.deleteWatchlist('m1', { contentType: 'movie' }), ''],
  ['addLike', () => corvid.addLike(preference), ''],
  ['deleteLike', () => corvid.deleteLike('m1', { contentType: 'movie' }), ''],
  ['addHide', () => corvid.addHide(preference), ''],
  ['deleteHide', () => corvid.deleteHide('m1', { contentType: 'movie' }), ''],
  ['dislikeMovie', () => corvid.dislikeMovie({ deviceId: 'd', movieId: 'm1', showId: '', userId: '' }), ''],
  ['captureLoggedUserPreferences', () => corvid.captureLoggedUserPreferences({}), ''],
  ['captureOnboardUserPreferences', () => corvid.captureOnboardUserPreferences({}), ''],
  ['getUserOnboardingPreferences', () => corvid.getUserOnboardingPreferences('kx-7'), 'data'],
  [
    'getUserOnboardingPreferencesForNonLoggedIn',
    () => corvid.getUserOnboardingPreferencesForNonLoggedIn('d'),
    'data',
  ],
  ['getFirstSeenData', () => corvid.getFirstSeenData({ client_id: '', device_id: 'd', platform }), 'data'],
  [
    'saveAuthData',
    () => corvid.saveAuthData({ token: 't', client_id: 'c', device_id: 'd', device_name: 'a-b', platform }),
    '',
  ],
  ['logREAnalytics', () => corvid.logREAnalytics({ event: 'title_click', details: {}, context: {} }), ''],
  ['getNewsForHome', () => corvid.getNewsForHome(newsPage), 'result'],
  ['getListicles', () => corvid.getListicles({ page: 1, limit: 10 }), 'result'],
  ['getSimilarNewsbySeoURL', () => corvid.getSimilarNewsbySeoURL('a', 'news'), 'rank'],
  ['getSupportPages', () => corvid.getSupportPages(), 'results'],
])('the sample server supports %s', async (_case, call, field) => {
  const { data } = (await call()) as { data?: { data: Record<string, unknown> } };
  expect(data).toBeDefined();
  if (field) expect(data!.data).toHaveProperty(field);
});

const DIRECT_REQUESTS = [
  ['get', `${constUrls.getVersion}?platform=${platform}`],
  ['get', constUrls.getPlans()],
  ['get', constUrls.newRelease],
  ['get', constUrls.getRanking('Trending')],
  ['get', constUrls.getusersubscription],
  ['get', constUrls.mediaProgressV2(movie.strimzo_id!, 'movie')],
  ['get', constUrls.productInfo],
  ['get', constUrls.feedbackInfo],
  ['get', constUrls.getDevices],
  ['post', constUrls.postVideoPlayerReport],
  ['post', constUrls.logOut],
  ['post', constUrls.applyCoupon],
  ['post', constUrls.subscribeplan],
  ['post', constUrls.subscribeplancallback],
  ['post', constUrls.applepaysubscribe],
  ['post', constUrls.upgradePlanApple],
  ['post', constUrls.freePack],
  ['post', constUrls.deleteAccountOtp],
  ['post', constUrls.verifyDeleteFromOtp],
  ['put', constUrls.mediaprogress('/progress')],
  ['delete', constUrls.cancelsubscription],
] as const;

const activeProvider = { provider: { _id: 'p1', name: 'DocuBay' } };
const playbackParams = { activeProvider, strimzoId: 's1', contentType: 'movie', clientId: '', country: '' };
const searchParams = { query: 'a', limit: 5, page: 1, type: 'movie' };
const removalParams = { id: 'm1', contentType: 'movie' };

test("the sample server recognises all of the app's requests", async () => {
  // Most requests fail because they lack data, but the server must have a route for each.
  await Promise.allSettled([
    ...DIRECT_REQUESTS.map(([method, url]) => httpRequest[method](url, {})),
    dispatchRequest('INITIATE_FETCH_MOVIE_DETAIL', { seoUrl: movie.seo_url! }),
    dispatchRequest('INITIATE_FETCH_SHOW_DETAIL', { seoUrl: show.seo_url! }),
    dispatchRequest('REQUEST_VIDEOPLAYER_DATA', playbackParams),
    dispatchRequest('REQUEST_DOCUBAY_DATA', playbackParams),
    dispatchRequest('REQUEST_MEDIAPROGRESS_DATA', { data: movie, clientId: '' }),
    dispatchRequest('REQUEST_MEDIAPROGRESS_DATA', { data: show, clientId: '' }),
    dispatchRequest('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS', { strimzo_id: 's1', type: 'movie', limit: 5 }),
    dispatchRequest('INITIATE_REMOVE_LIKE_MOVIE', removalParams),
    dispatchRequest('INITIATE_REMOVE_FROM_WATCHLIST_MOVIE', removalParams),
    dispatchRequest('INITIATE_SEARCH', searchParams),
    dispatchRequest('INITIATE_LOAD_MORE_SEARCH', searchParams),
    dispatchRequest('INITIATE_FILTER_MORE_SEARCH_BY_TYPE', searchParams),
    dispatchRequest('INITIATE_FILTER_MORE_SEARCH_BY_TYPE', { ...searchParams, type: 'story', source: 'all' }),
    dispatchRequest('INITIATE_FETCH_SERVICE_PROVIDERS_LIST', { limit: 15, platform }),
  ]);
  const { requests } = await fetchControlData('unknown');
  expect(requests.map(({ method, path }: Record<string, string>) => `${method} ${path}`)).toEqual([]);
});

// The end-to-end tests compare docs/servers.md with what the app sends.
test('docs/servers.md lists the same requests as the sample server', () => {
  const sampleServerRequests = { ...contentRoutes, ...signOnRoutes, ...locationRoutes };
  expect(Object.keys(documentedRequests).sort()).toEqual(Object.keys(sampleServerRequests).sort());
});

test.each([
  ['accepts a documented path with an ID', 'content/v3.1/mobile/movie/m1', {}, ''],
  ['accepts documented fields', 'content/v3/mobile/genre', { limit: '35', randomId: '7' }, ''],
  [
    'reports an undocumented field',
    'content/v3/mobile/genre',
    { colour: 'red' },
    'colour in GET content/v3/mobile/genre',
  ],
  ['reports an undocumented path', 'content/v9/mobile/genre', {}, 'GET content/v9/mobile/genre'],
  ['ignores pages of the website', 'site/faq', {}, ''],
])('the comparison with docs/servers.md %s', (_case, path, query, expected) =>
  expect(describeUndocumentedParts({ method: 'GET', path, query })).toBe(expected),
);

test('an account works from sign-up to deletion', async () => {
  const email = 'asha@example.in';
  const otpFor = authStorage.OTP_FOR.SIGNUP;
  await ssoApi.emailRegister({ email, otpFor, referrer: authStorage.REFERRER });
  const { code } = (await fetchControlData('sms')).messages.at(-1);
  const { data } = await ssoApi.emailRegistrationOtpVerification({ email, otp: code, name: 'Asha' });
  expect(data?.data).toMatchObject({ success: true, data: { name: 'Asha' } });

  await corvid.getSyncTriggerTime();
  const { requests } = await fetchControlData('requests?path=content/v3/mobile/home/sync');
  const clientId = data!.data.data!.clientId;
  expect(requests.at(-1).headers).toMatchObject({
    auth: data!.headers.authorization,
    user_id: clientId,
    client_id: clientId,
  });

  const headers = { client_id: clientId! };
  await httpRequest.post(constUrls.deleteAccountOtp, { email }, { headers });
  const otp = (await fetchControlData('sms')).messages.at(-1).code;
  await expect(
    httpRequest.post(constUrls.verifyDeleteFromOtp, { otp: 'no' }, { headers }),
  ).rejects.toMatchObject({ response: { status: 400 } });
  await httpRequest.post(constUrls.verifyDeleteFromOtp, { otp }, { headers });

  expect((await ssoApi.logout(await authStorage.getAuthToken())).data?.data.success).toBe(true);
});

test("signing in moves a guest account's plan to the user's account", async () => {
  await fetch(`${server.url}/control/people/kx-store`, {
    method: 'PUT',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ plans: [{ plan_code: 'strimzo_mini', status: 'live' }] }),
  });
  const cellNumber = '919800000000';
  const otpFor = authStorage.OTP_FOR.LOGIN;
  await ssoApi.mobileGenerateOtp({ cellNumber, otpFor, referrer: authStorage.REFERRER });
  const { data } = await corvid.mobileLoginViaOtpDummy({
    cellNumber,
    referrer: authStorage.REFERRER,
    otp: (await fetchControlData('sms')).messages.at(-1).code,
    register: false,
    newsletterConsent: false,
    isDummyUser: true,
    dummy_client_id: 'kx-store',
  });
  expect(data?.data.success).toBe(true);
  expect(await authStorage.getClientID()).toBe(data!.data.data!.clientId);

  const headers = { client_id: data!.data.data!.clientId! };
  const response = await httpRequest.get(constUrls.getusersubscription, { headers });
  expect(response.data).toMatchObject({ plans: [{ plan_code: 'strimzo_mini' }] });
});
