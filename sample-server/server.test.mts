// @vitest-environment node
import { createHmac } from 'node:crypto';
import { request as rawRequest } from 'node:http';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { matches, tournaments } from './catalogue/sports.mjs';
import { isBackEndPath, startSampleServer } from './server.mjs';

const server = await startSampleServer({ quiet: true });
afterAll(() => server.close());

type SendOptions = { method?: string; body?: unknown; headers?: Record<string, string> };

async function send(path: string, { method = 'GET', body, headers }: SendOptions = {}, { url } = server) {
  const response = await fetch(`${url}/${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', ...headers },
    body: typeof body === 'string' ? body : JSON.stringify(body),
  });
  const text = await response.text();
  return { status: response.status, headers: response.headers, body: text && JSON.parse(text) };
}
const addOverride = (options: object) => send('control/overrides', { method: 'POST', body: options });

beforeEach(() => send('control/reset', { method: 'POST' }));

test.each(['/geo?key=sample', '/store', '/content/v3/mobile/genre?limit=1', 'content/v3/mobile/genre'])(
  'the path "%s" belongs to the back end',
  (path) => expect(isBackEndPath(path)).toBe(true),
);

test.each(['/', '/?page=store', '/storefront.js', '/src/store/store.bundle?platform=web'])(
  'the path "%s" doesn\'t belong to the back end',
  (path) => expect(isBackEndPath(path)).toBe(false),
);

test('every Home widget has entries with images that exist', async () => {
  const home = await send('content/v2.1/mobile/widget/list?menu=Home&platform=android');
  const widgets: { section: string; template_name: string }[] = home.body.result[0].active;
  expect(new Set(widgets.map((widget) => widget.template_name)).size).toBeGreaterThanOrEqual(12);

  const templatesWithoutEntries = ['ads_widget', 'sign_up_widget', 'streaming_service_round_widget'];
  // The app loads this widget with another request.
  const personalSections = ['widget_for_you'];
  // One image of each kind per template, such as posters, covers or logos.
  const imageUrls = new Map<string, string>();
  for (const { section, template_name } of widgets) {
    if (templatesWithoutEntries.includes(template_name) || personalSections.includes(section)) continue;
    const query = new URLSearchParams({ module_name: 'Home', section, limit: '4' });
    const { body } = await send(`content/v2.1/mobile/ranking?${query}`);
    expect(body.rank, section).not.toHaveLength(0);
    JSON.stringify(body.rank[0], (_key, value) => {
      const kind = /^http.*\/images\/(\w+)\//.exec(value)?.[1];
      if (kind) imageUrls.set(`${kind} of ${template_name}`, value);
      return value;
    });
  }
  expect(imageUrls.size).toBeGreaterThan(20);
  for (const [kind, url] of imageUrls) {
    const { ok, headers } = await fetch(`${url}?impolicy=webp&width=300`);
    expect([ok, headers.get('content-type')], kind).toEqual([true, expect.stringMatching(/^image\//)]);
  }
});

test('Home only links to web pages that exist', async () => {
  const pages = ['/site/quiz/ten-stills', '/site/faq', '/site/privacy', '/store', '/store/android/sunnxt'];
  const { body: home } = await send('content/v2.1/mobile/ranking?module_name=Home&section=widget-sports');
  const { sport } = home.rank[0];
  pages.push(new URL(sport.where_to_watch[1].movie_url).pathname, `/site/${sport.permalink}`);
  for (const section of ['News', 'widget_quiz', 'Interviews', 'Listicles', 'Reviews']) {
    const { body } = await send(`content/v2.1/mobile/ranking?module_name=Home&section=${section}&limit=20`);
    pages.push(
      ...body.rank.map(
        (entry: Record<string, { permalink: string }>) =>
          `/site/${(entry.news ?? entry.listicle ?? entry.review).permalink}/?isSubscribedFromApp=false`,
      ),
    );
  }
  for (const page of pages) {
    const text = await (await fetch(server.url + page)).text();
    expect(text, page).toContain('<h1>');
    expect(text, page).not.toMatch(/outside the app|undefined/);
  }
});

test('finds a series even if the link says that it is a film', async () => {
  const { body } = await send('content/v3.1/mobile/show?limit=1');
  const [show] = body.shows;
  // `seo_url` ends with the `strimzo_id`, so the server must not only search by `_id`.
  expect(show._id).not.toBe(show.strimzo_id);
  const response = await send(
    `content/v3.1/mobile/movie/seo/url?seoUrl=P1%2F${encodeURIComponent(show.seo_url)}`,
  );
  expect(response.body.shows[0].name).toBe(show.name);
});

test('says that the list of likes is empty once the last like is removed', async () => {
  const { body } = await send('content/v3.1/mobile/movie?limit=1');
  const [movie] = body.movies;
  const headers = { client_id: 'someone' };
  const like = { device_id: 'phone', movie_pref: movie._id, content_type: 'movie' };
  const liked = await send('content/v3/mobile/like/add-like', { method: 'POST', body: like, headers });
  expect(liked.status).toBe(201);
  const list = await send('content/v3/mobile/like/get-like', { headers });
  expect(list.body.result[0].movie_pref.name).toBe(movie.name);

  const removal = await send(`content/v3/mobile/like/delete-like/${movie._id}?contentType=movie`, {
    method: 'DELETE',
    headers,
  });
  expect(removal.status).toBe(200);
  const emptyList = await send('content/v3/mobile/like/get-like', { headers });
  expect([emptyList.status, emptyList.headers.get('status'), emptyList.headers.get('error_message')]).toEqual(
    [404, '404', 'You have not liked any titles yet. Titles you like will appear here.'],
  );
});

test('leaves the record of a removed title out of all responses', async () => {
  const headers = { client_id: 'someone' };
  const { body: response } = await send('content/v4/mobile/search/all?query=neeli%20batti');
  const [{ _id, seo_url }] = response.result;
  const body = { device_id: 'phone', show_pref: _id, content_type: 'show' };
  await send('content/v3/mobile/watchlist/add-watchlist', { method: 'POST', body, headers });
  expect((await send('control/titles/neeli-batti', { method: 'DELETE' })).status).toBe(204);

  const { body: watchlist } = await send('content/v3/mobile/watchlist/get-watchlist', { headers });
  expect(watchlist.result).toEqual([{ _id, show_pref: null }]);
  const rankingPath = 'content/v2.1/mobile/ranking?module_name=Home&section=Movies%20%26%20Shows&limit=200';
  const entries: object[] = (await send(rankingPath)).body.rank;
  // "Last Bus to Spiti" is removed from the start.
  expect(entries.filter((entry) => Object.values(entry).includes(null))).toHaveLength(2);

  for (const path of [
    'content/v4/mobile/search/all?query=neeli%20batti',
    `content/v3.1/mobile/show/seo/url?seoUrl=${seo_url}`,
  ])
    expect(JSON.stringify((await send(path)).body), path).not.toContain(_id);
});

test.each([
  [
    'reported in an event',
    (title_id: string) => ({ event: 'movie_dislike', details: { title_id } }),
    () => ({}),
  ],
  [
    'listed in the request for recommendations',
    () => ({ event: 'other' }),
    (movie_unliked_ids: string) => ({ movie_unliked_ids }),
  ],
])('stops recommending a disliked title: %s', async (_case, createEvent, createBody) => {
  const fetchRecommendations = async (body: object): Promise<{ _id: string }[]> =>
    (await send('content/v2.1/mobile/re/filter/foryou', { method: 'POST', body })).body.result;
  const [first, second] = await fetchRecommendations({});
  await send('content/v3/mobile/analytics', { method: 'POST', body: createEvent(first._id) });
  expect((await fetchRecommendations(createBody(first._id)))[0]._id).toBe(second._id);
});

test.each([
  ['a body that is not JSON', 'content/v3/mobile/analytics', { method: 'POST', body: '{"event":' }, 400],
  ['an event without a name', 'content/v3/mobile/analytics', { method: 'POST', body: {} }, 400],
  ['a like without a title', 'content/v3/mobile/like/add-like', { method: 'POST', body: null }, 400],
  ['a body that is too large', 'content/v3/mobile/analytics', { method: 'POST', body: 'x'.repeat(3e6) }, 413],
  ['an invalid URL', '%zz', {}, 400],
  ['an image of the unknown kind "constructor"', 'images/constructor/a.webp', {}, 404],
  ['an unknown request', 'content/v9/nothing', {}, 404],
])('keeps running after it has refused %s', async (_case, path, options, status) => {
  expect((await send(path, options)).status).toBe(status);
  expect((await send('content/v3/mobile/genre')).status).toBe(200);
});

test('lists a match as live, then as a highlight', async () => {
  const [league] = tournaments;
  const [, , liveMatch] = matches;
  const path = 'content/v3.1/web/tournaments';
  const getMatchState = async (hoursAfterStart: number) => {
    vi.useFakeTimers({
      now: Date.parse(liveMatch.event_schedule_start_date) + hoursAfterStart * 3_600_000,
      toFake: ['Date'],
    });
    const { body: match } = await send(`${path}/sports-details?strimzo_id=${liveMatch.strimzo_id}`);
    const { body: highlights } = await send(`${path}/sports-highlights?tournament_id=${league._id}`);
    vi.useRealTimers();
    const names = highlights.result.map(({ name }: { name: string }) => name);
    return [match.is_live_match, names.includes(liveMatch.name)];
  };
  expect(await getMatchState(-0.1)).toEqual([false, false]);
  expect(await getMatchState(0.1)).toEqual([true, false]);
  expect(await getMatchState(4)).toEqual([false, true]);
});

test("doesn't serve files outside the media folder", async () => {
  const status = await new Promise((resolve) => {
    const path = '/media/..%2f..%2fserver.mjs';
    rawRequest({ port: server.port, path }, (response) => resolve(response.resume().statusCode)).end();
  });
  expect(status).toBe(404);
});

test('sends no body in response to HEAD requests', async () => {
  const response = await fetch(`${server.url}/site/faq`, { method: 'HEAD' });
  expect([response.status, await response.text()]).toEqual([200, '']);
});

test('lists the unknown requests that it has received', async () => {
  await send('content/v9/nothing?a=1');
  await send('content/v3/mobile/genre');
  const { body } = await send('control/unknown');
  expect(body.requests).toMatchObject([{ path: 'content/v9/nothing', query: { a: '1' }, status: 404 }]);
});

function createSignedRequest(fields: object, key = 'sample-signature-key') {
  const authPayload = JSON.stringify(fields);
  const signature = createHmac('sha256', key).update(authPayload).digest('hex');
  return { method: 'POST', body: { ...fields, authPayload }, headers: { 'X-Authorization': signature } };
}

test('rejects requests that were signed with another key or changed after signing', async () => {
  const codeRequest = { otpFor: 'LOGIN', referrer: 'app', cellNumber: '919876543210' };
  expect(
    (await send('sign-on/v3/mobile/generateOtp', createSignedRequest(codeRequest, 'another key'))).status,
  ).toBe(401);
  const tamperedRequest = createSignedRequest(codeRequest);
  tamperedRequest.body = {
    ...tamperedRequest.body,
    cellNumber: '910000000000',
  } as typeof tamperedRequest.body;
  expect((await send('sign-on/v3/mobile/generateOtp', tamperedRequest)).status).toBe(401);
});

test('signs users in with the code from the SMS, but not with a wrong one', async () => {
  const account = { cellNumber: '919876543210' };
  const codeRequest = { otpFor: 'LOGIN', referrer: 'app', ...account };
  expect((await send('sign-on/v3/mobile/generateOtp', createSignedRequest(codeRequest))).body.success).toBe(
    true,
  );
  const { body: sms } = await send('control/sms');
  expect(sms.messages).toMatchObject([{ to: account.cellNumber, purpose: 'LOGIN' }]);

  const wrongCodeResponse = await send(
    'sign-on/v3/mobile/login/viaOtp',
    createSignedRequest({ ...account, otp: '1' }),
  );
  expect(wrongCodeResponse.body.success).toBe(false);
  const correctCodeResponse = await send(
    'sign-on/v3/mobile/login/viaOtp',
    createSignedRequest({ ...account, otp: sms.messages[0].code }),
  );
  expect(correctCodeResponse.body.data).toMatchObject(account);
  expect(correctCodeResponse.headers.get('authorization')).toBeTruthy();
});

test('refuses a remotely signed-out device until the user signs in again', async () => {
  const account = { cellNumber: '919876543210' };
  const signInOn = async (device_id: string) => {
    await send('sign-on/v3/mobile/generateOtp', createSignedRequest(account));
    const otp = (await send('control/sms')).body.messages.at(-1).code;
    const { headers, body } = await send(
      'sign-on/v3/mobile/login/viaOtp',
      createSignedRequest({ ...account, otp }),
    );
    const [token, client_id] = [headers.get('authorization')!, body.data.clientId];
    const session = { token, client_id, device_id };
    await send('content/v3/mobile/user/auth/login', { method: 'POST', body: session });
    return { auth: token, client_id };
  };
  const getPlansResponseStatus = async (headers: Record<string, string>) =>
    (await send('content/v4.1/mobile/plansubscribe/getusersubscription', { headers })).status;

  const [tabletHeaders, phoneHeaders] = [await signInOn('tablet'), await signInOn('phone')];
  const body = { device_id: 'tablet' };
  await send('content/v3/mobile/user/auth/logout', { method: 'POST', body, headers: phoneHeaders });
  expect([await getPlansResponseStatus(tabletHeaders), await getPlansResponseStatus(phoneHeaders)]).toEqual([
    500, 200,
  ]);
  expect(await getPlansResponseStatus(await signInOn('tablet'))).toBe(200);
});

test.each([
  ['prints sign-in codes', false, [expect.stringMatching(/to 919876543210: \d{6} is your code/)]],
  ['prints nothing with the option "quiet"', true, []],
])('the server %s', async (_case, quiet, expectedMessages) => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  const testServer = await startSampleServer({ quiet });
  await send(
    'sign-on/v3/mobile/generateOtp',
    createSignedRequest({ cellNumber: '919876543210' }),
    testServer,
  );
  expect(log.mock.calls.flat()).toEqual(expectedMessages);
  log.mockRestore();
  await testServer.close();
});

test.each([
  ['a genre', 'comedies', { genres: expect.arrayContaining(['Comedy']) }],
  ['a language', 'Kannada', { language: 'Kannada' }],
  ['a language and a type', 'hindi movies', { language: 'Hindi', content_type: 'movie' }],
  ['a sport', 'cricket match', { format: 'Cricket', content_type: 'sport' }],
])('the search only returns results that match %s', async (_case, query, expected) => {
  const { body } = await send(`content/v4/mobile/search/all?query=${query}`);
  expect(body.result).toHaveLength(10);
  for (const result of body.result) expect(result).toMatchObject(expected);
});

test('the search lists results with matching names first', async () => {
  const { body } = await send('content/v4/mobile/search/all?query=football&limit=100');
  const nameMatches = body.result.map(({ name }: { name: string }) => /football/i.test(name));
  expect(nameMatches).toEqual([...nameMatches].sort((a, b) => b - a));
  expect(new Set(nameMatches).size).toBe(2);
});

test("the search doesn't find names by their plural", async () =>
  expect((await send('content/v4/mobile/search/all?query=monsoons')).body.result).toEqual([]));

test('an override can replace the next response for one section', async () => {
  const fetchSection = (name: string) =>
    send(`content/v2.1/mobile/ranking/?module_name=Home&section=${name}`);
  await addOverride({
    path: 'content/v2.1/mobile/ranking',
    query: { section: 'Trending' },
    status: 503,
    body: { a: 1 },
    times: 1,
  });
  expect((await fetchSection('News')).status).toBe(200);
  expect(await fetchSection('Trending')).toMatchObject({ status: 503, body: { a: 1 } });
  expect((await fetchSection('Trending')).status).toBe(200);
});

test('an override can hold a request until a test releases it', async () => {
  const path = 'content/v3/mobile/genre';
  const { body: override } = await addOverride({ path, hold: true, times: 1 });
  let hasResponse = false;
  const pendingResponse = send(path).finally(() => (hasResponse = true));
  await expect.poll(async () => (await send('control/requests?path=' + path)).body.requests.length).toBe(1);
  expect(hasResponse).toBe(false);
  await send(`control/overrides/${override.id}/release`, { method: 'POST' });
  expect((await pendingResponse).status).toBe(200);
});

test('an override can drop the connection', async () => {
  const path = 'content/v3/mobile/genre';
  await addOverride({ path, drop: true });
  await expect(send(path)).rejects.toThrow();
});
