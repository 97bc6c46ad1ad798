import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { deviceInfo } from '@/platform/deviceInfo';
import { startTestServer } from './testServer';

const server = await startTestServer();
const { API_APP_VERSION } = await import('./appConfig');
const { corvidApi } = await import('./corvidApi');
const { authStorage } = await import('./authStorage');

beforeEach(() => {
  localStorage.clear();
  server.respondWith({ body: { ok: true } });
});
afterAll(() => server.close());

const APP_HEADERS = {
  authorization: 'Bearer sample-app-key',
  unique_id: deviceInfo.uniqueId(),
  device_id: deviceInfo.uniqueId(),
  devicetype: 'android',
  appversion: API_APP_VERSION,
};

test('sends the ID and token of signed-in users only', async () => {
  await corvidApi.getSyncTriggerTime();
  expect(server.getLastRequest().headers).toMatchObject({
    ...APP_HEADERS,
    auth: '',
    user_id: '',
    client_id: '',
  });

  await authStorage.setAuthData({ clientId: 'kx-7' }, 'token-7');
  await corvidApi.getSyncTriggerTime();
  const userHeaders = { auth: 'token-7', user_id: 'kx-7', client_id: 'kx-7' };
  expect(server.getLastRequest().headers).toMatchObject({ ...APP_HEADERS, ...userHeaders });
});

test("doesn't let callers replace the client's own headers", async () => {
  await corvidApi.fetchRecommendationsV3(
    { page: 1 },
    { headers: { deviceType: 'mobile', user_id: 'someone else', extra: 'yes' } },
  );
  expect(server.getLastRequest().headers).toMatchObject({ ...APP_HEADERS, user_id: '', extra: 'yes' });
});

const preferenceBody = { device_id: 'd', movie_pref: '1', content_type: 'movie' };
test.each([
  [
    'a GET request with a query',
    () => corvidApi.getAllMovies({ limit: 10, genre: 'a,b' }),
    'GET /v3.1/mobile/movie?limit=10&genre=a,b',
  ],
  ['a GET request without a query', () => corvidApi.getSupportPages(), 'GET /v2.1/mobile/footer'],
  [
    'a query that starts with a random number',
    () => corvidApi.getSectionData({ module_name: 'Home', section: 'Top 10' }),
    'GET /v2.1/mobile/ranking?randomId=#&module_name=Home&section=Top+10',
  ],
  [
    'a query that ends with a random number',
    () => corvidApi.becauseYouWatched({ page: 1, limit: 15 }),
    'GET /v2.1/mobile/ranking/becauseyouwatched?page=1&limit=15&randomId=#',
  ],
  [
    'a query value with special characters',
    () => corvidApi.getMovieDetailsBySeoURL('tom&jerry/2'),
    'GET /v3.2/mobile/movie/seo/url?seoUrl=tom%26jerry%2F2',
  ],
  [
    'a POST request with a body',
    () => corvidApi.addLike(preferenceBody),
    'POST /v3/mobile/like/add-like',
    preferenceBody,
  ],
  [
    'a DELETE request',
    () => corvidApi.deleteLike('a/1', { contentType: 'movie' }),
    'DELETE /v3/mobile/like/delete-like/a%2F1?contentType=movie',
  ],
  [
    'a PUT request with a body',
    () => corvidApi.captureLoggedUserPreferences({ genres: ['1'] }),
    'PUT /v3/mobile/user/auth/preferred-data',
    { genres: ['1'] },
  ],
])('sends %s', async (_case, call, expected, body?: object) => {
  const { data, error } = (await call()) as { data?: { data: unknown }; error: unknown };
  const { method, url, text } = server.getLastRequest();
  const [expectedMethod, expectedPath] = expected.split(' ');
  expect(`${method} ${url.replace(/randomId=[1-9]\d{0,3}\b/, 'randomId=#')}`).toBe(
    `${expectedMethod} /content${expectedPath}`,
  );
  expect(text && JSON.parse(text)).toEqual(body ?? '');
  expect(data?.data).toEqual({ ok: true });
  expect(error).toBeNull();
});

test.each([
  ['status 400', { status: 400, body: { message: 'no' } }, 400],
  ['status 401', { status: 401 }, 401],
  ['an error page from a proxy', { status: 403, body: '<html>' }, 503],
  ['status 500', { status: 500, body: { message: 'broken' } }, 500],
  ['a body that is not JSON', { body: '<html>hotel wi-fi</html>' }, 503],
  ['a dropped connection', { drop: true }, undefined],
])('returns an error instead of throwing after %s', async (_case, response, status) => {
  server.respondWith(response);
  const result = await corvidApi.getLikes({ page: 1 });
  expect(result).toMatchObject({ data: undefined, error: {} });
  expect(result.syserror?.response?.status).toBe(status);
});

test.each([404, 204])('treats status %s as an empty list or a missing title', async (status) => {
  server.respondWith({ status });
  expect((await corvidApi.getSectionData()).data?.data).toEqual({ rank: [], nextPage: 0 });
  expect((await corvidApi.getMovieDetailsById('m1')).data).toBeUndefined();
});

test('keeps the headers of a 404 that means an empty list', async () => {
  server.respondWith({ status: 404, headers: { status: '404', error_message: 'No data' } });
  const { data } = await corvidApi.getWatchlists();
  expect(data).toMatchObject({ data: { result: [] }, headers: { error_message: 'No data' } });
});

test('accepts a plain text response when a title is added or removed', async () => {
  server.respondWith({ status: 201, body: 'OK' });
  expect((await corvidApi.addWatchlist(preferenceBody)).data).toMatchObject({ status: 201 });
  server.respondWith({ body: 'OK' });
  expect((await corvidApi.deleteWatchlist('m1', {})).data).toMatchObject({ status: 200 });
});

test('accepts an empty response when a title is added', async () => {
  server.respondWith({ status: 204 });
  expect((await corvidApi.addLike(preferenceBody)).data).toMatchObject({ status: 204, data: '' });
});

test('times out after ten seconds', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  try {
    server.respondWith({ delay: 60_000 });
    const previousRequestCount = server.requests.length;
    const call = corvidApi.getLikes();
    let isSettled = false;
    call.then(() => (isSettled = true));
    while (server.requests.length === previousRequestCount)
      await new Promise((resolve) => setImmediate(resolve));
    await vi.advanceTimersByTimeAsync(9_999);
    expect(isSettled).toBe(false);
    await vi.advanceTimersByTimeAsync(1);
    const { data, syserror } = await call;
    expect(data).toBeUndefined();
    expect(syserror).toMatchObject({ message: 'The server took too long', response: undefined });
  } finally {
    vi.useRealTimers();
  }
});

test('keeps credentials and request data out of errors', async () => {
  await authStorage.setAuthData({ clientId: 'kx-7' }, 'secret-token');
  server.respondWith({ drop: true });
  const { syserror } = await corvidApi.getLikes({ password: 'secret-word' });
  expect(JSON.stringify([syserror, syserror?.message, syserror?.stack, syserror?.cause])).not.toMatch(
    /secret|sample-app-key/,
  );
});
