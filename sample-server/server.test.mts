// @vitest-environment node
import { createHmac } from 'node:crypto';
import { request as rawRequest } from 'node:http';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { matches, tournaments } from './catalogue/sports.mjs';
import { isOfBackEnd, startSampleServer } from './server.mjs';

const server = await startSampleServer({ quiet: true });
afterAll(() => server.close());

type Options = { method?: string; body?: unknown; headers?: Record<string, string> };

async function ask(path: string, { method = 'GET', body, headers }: Options = {}, { url } = server) {
  const answer = await fetch(`${url}/${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', ...headers },
    body: typeof body === 'string' ? body : JSON.stringify(body),
  });
  const text = await answer.text();
  return { status: answer.status, headers: answer.headers, body: text && JSON.parse(text) };
}
const override = (wish: object) => ask('control/overrides', { method: 'POST', body: wish });

beforeEach(() => ask('control/reset', { method: 'POST' }));

test.each([
  ['/geo?key=sample', true],
  ['/store', true],
  ['/content/v3/mobile/genre?limit=1', true],
  ['content/v3/mobile/genre', true],
  ['/', false],
  ['/?page=store', false],
  ['/storefront.js', false],
  ['/src/store/store.bundle?platform=web', false],
])('decides whether a back end answers %s: %s', (address, isItsOwn) =>
  expect(isOfBackEnd(address)).toBe(isItsOwn),
);

test('every Home widget has rows, and their images exist', async () => {
  const home = await ask('content/v2.1/mobile/widget/list?menu=Home&platform=android');
  const widgets: { section: string; template_name: string }[] = home.body.result[0].active;
  expect(new Set(widgets.map((widget) => widget.template_name)).size).toBeGreaterThanOrEqual(12);

  const withoutRows = ['ads_widget', 'sign_up_widget', 'streaming_service_round_widget'];
  // Personal rows have their own requests.
  const ofOnePerson = ['widget_for_you'];
  // One image of each kind: posters, covers, logos ...
  const pictures = new Map<string, string>();
  for (const { section, template_name } of widgets) {
    if (withoutRows.includes(template_name) || ofOnePerson.includes(section)) continue;
    const query = new URLSearchParams({ module_name: 'Home', section, limit: '4' });
    const { body } = await ask(`content/v2.1/mobile/ranking?${query}`);
    expect(body.rank, section).not.toHaveLength(0);
    JSON.stringify(body.rank[0], (_key, value) => {
      const kind = /^http.*\/images\/(\w+)\//.exec(value)?.[1];
      if (kind) pictures.set(`${kind} of ${template_name}`, value);
      return value;
    });
  }
  expect(pictures.size).toBeGreaterThan(20);
  for (const [kind, picture] of pictures) {
    const { ok, headers } = await fetch(`${picture}?impolicy=webp&width=300`);
    expect([ok, headers.get('content-type')], kind).toEqual([true, expect.stringMatching(/^image\//)]);
  }
});

test('every web page that Home opens or shares exists', async () => {
  const pages = ['/site/quiz/ten-stills', '/site/faq', '/site/privacy', '/store', '/store/android/sunnxt'];
  const { body: home } = await ask('content/v2.1/mobile/ranking?module_name=Home&section=widget-sports');
  const { sport } = home.rank[0];
  pages.push(new URL(sport.where_to_watch[1].movie_url).pathname, `/site/${sport.permalink}`);
  for (const section of ['News', 'widget_quiz', 'Interviews', 'Listicles', 'Reviews']) {
    const { body } = await ask(`content/v2.1/mobile/ranking?module_name=Home&section=${section}&limit=20`);
    pages.push(
      ...body.rank.map(
        (row: Record<string, { permalink: string }>) =>
          `/site/${(row.news ?? row.listicle ?? row.review).permalink}/?isSubscribedFromApp=false`,
      ),
    );
  }
  for (const page of pages) {
    const text = await (await fetch(server.url + page)).text();
    expect(text, page).toContain('<h1>');
    expect(text, page).not.toMatch(/outside the app|undefined/);
  }
});

test('finds a title by the last part of its key, whatever kind the link names', async () => {
  const { body } = await ask('content/v3.1/mobile/show?limit=1');
  const [show] = body.shows;
  expect(show._id).not.toBe(show.strimzo_id);
  const found = await ask(
    `content/v3.1/mobile/movie/seo/url?seoUrl=P1%2F${encodeURIComponent(show.seo_url)}`,
  );
  expect(found.body.shows[0].name).toBe(show.name);
});

test('returns liked titles, and marks an empty list in its headers', async () => {
  const { body } = await ask('content/v3.1/mobile/movie?limit=1');
  const [movie] = body.movies;
  const headers = { client_id: 'someone' };
  const like = { device_id: 'phone', movie_pref: movie._id, content_type: 'movie' };
  const liked = await ask('content/v3/mobile/like/add-like', { method: 'POST', body: like, headers });
  expect(liked.status).toBe(201);
  const list = await ask('content/v3/mobile/like/get-like', { headers });
  expect(list.body.result[0].movie_pref.name).toBe(movie.name);

  const gone = await ask(`content/v3/mobile/like/delete-like/${movie._id}?contentType=movie`, {
    method: 'DELETE',
    headers,
  });
  expect(gone.status).toBe(200);
  const empty = await ask('content/v3/mobile/like/get-like', { headers });
  expect([empty.status, empty.headers.get('status'), empty.headers.get('error_message')]).toEqual([
    404,
    '404',
    'You have not liked any titles yet. Titles you like will appear here.',
  ]);
});

test('replaces references to a title that has left the catalogue with null', async () => {
  const headers = { client_id: 'someone' };
  const { body: found } = await ask('content/v4/mobile/search/all?query=neeli%20batti');
  const [{ _id, seo_url }] = found.result;
  const save = { device_id: 'phone', show_pref: _id, content_type: 'show' };
  await ask('content/v3/mobile/watchlist/add-watchlist', { method: 'POST', body: save, headers });
  expect((await ask('control/titles/neeli-batti', { method: 'DELETE' })).status).toBe(204);

  const { body: saved } = await ask('content/v3/mobile/watchlist/get-watchlist', { headers });
  expect(saved.result).toEqual([{ _id, show_pref: null }]);
  const ranking = 'content/v2.1/mobile/ranking?module_name=Home&section=Movies%20%26%20Shows&limit=200';
  const rows: object[] = (await ask(ranking)).body.rank;
  expect(rows.filter((row) => Object.values(row).includes(null))).toHaveLength(2);

  for (const path of [
    'content/v4/mobile/search/all?query=neeli%20batti',
    `content/v3.1/mobile/show/seo/url?seoUrl=${seo_url}`,
  ])
    expect(JSON.stringify((await ask(path)).body), path).not.toContain(_id);
});

test.each([
  ['by an event', (title_id: string) => ({ event: 'movie_dislike', details: { title_id } }), () => ({})],
  ['with the request', () => ({ event: 'other' }), (movie_unliked_ids: string) => ({ movie_unliked_ids })],
])('stops recommending titles that are disliked %s', async (_how, event, wish) => {
  const recommended = async (body: object): Promise<{ _id: string }[]> =>
    (await ask('content/v2.1/mobile/re/filter/foryou', { method: 'POST', body })).body.result;
  const [first, second] = await recommended({});
  await ask('content/v3/mobile/analytics', { method: 'POST', body: event(first._id) });
  expect((await recommended(wish(first._id)))[0]._id).toBe(second._id);
});

test.each([
  ['a broken body', 'content/v3/mobile/analytics', { method: 'POST', body: '{"event":' }, 400],
  ['an event without a name', 'content/v3/mobile/analytics', { method: 'POST', body: {} }, 400],
  ['a like of nothing', 'content/v3/mobile/like/add-like', { method: 'POST', body: null }, 400],
  [
    'a body beyond all measure',
    'content/v3/mobile/analytics',
    { method: 'POST', body: 'x'.repeat(3e6) },
    413,
  ],
  ['a broken address', '%zz', {}, 400],
  ['a key that every object has', 'images/constructor/a.webp', {}, 404],
  ['an unknown operation', 'content/v9/nothing', {}, 404],
])('refuses %s and keeps running', async (_what, path, options, status) => {
  expect((await ask(path, options)).status).toBe(status);
  expect((await ask('content/v3/mobile/genre')).status).toBe(200);
});

test('shows a match as live while it is played, then among the highlights', async () => {
  const [league] = tournaments;
  const [, , live] = matches;
  const path = 'content/v3.1/web/tournaments';
  const look = async (hours: number) => {
    vi.useFakeTimers({
      now: Date.parse(live.event_schedule_start_date) + hours * 3_600_000,
      toFake: ['Date'],
    });
    const { body: match } = await ask(`${path}/sports-details?strimzo_id=${live.strimzo_id}`);
    const { body: highlights } = await ask(`${path}/sports-highlights?tournament_id=${league._id}`);
    vi.useRealTimers();
    const names = highlights.result.map(({ name }: { name: string }) => name);
    return [match.is_live_match, names.includes(live.name)];
  };
  expect(await look(-0.1)).toEqual([false, false]);
  expect(await look(0.1)).toEqual([true, false]);
  expect(await look(4)).toEqual([false, true]);
});

test('serves no files outside the media folder', async () => {
  const status = await new Promise((resolve) => {
    const path = '/media/..%2f..%2fserver.mjs';
    rawRequest({ port: server.port, path }, (answer) => resolve(answer.resume().statusCode)).end();
  });
  expect(status).toBe(404);
});

test('answers HEAD requests without a body', async () => {
  const answer = await fetch(`${server.url}/site/faq`, { method: 'HEAD' });
  expect([answer.status, await answer.text()]).toEqual([200, '']);
});

test('marks unknown requests in the log', async () => {
  await ask('content/v9/nothing?a=1');
  await ask('content/v3/mobile/genre');
  const { body } = await ask('control/unknown');
  expect(body.requests).toMatchObject([{ path: 'content/v9/nothing', query: { a: '1' }, status: 404 }]);
});

function signed(fields: object, key = 'sample-signature-key') {
  const authPayload = JSON.stringify(fields);
  const signature = createHmac('sha256', key).update(authPayload).digest('hex');
  return { method: 'POST', body: { ...fields, authPayload }, headers: { 'X-Authorization': signature } };
}

test('signs users in with a code sent by SMS, and rejects wrong signatures', async () => {
  const phone = { cellNumber: '919876543210' };
  const wish = { otpFor: 'LOGIN', referrer: 'app', ...phone };
  expect((await ask('sign-on/v3/mobile/generateOtp', signed(wish, 'another key'))).status).toBe(401);
  const changed = signed(wish);
  changed.body = { ...changed.body, cellNumber: '910000000000' } as typeof changed.body;
  expect((await ask('sign-on/v3/mobile/generateOtp', changed)).status).toBe(401);

  expect((await ask('sign-on/v3/mobile/generateOtp', signed(wish))).body.success).toBe(true);
  const { body: sms } = await ask('control/sms');
  expect(sms.messages).toMatchObject([{ to: phone.cellNumber, purpose: 'LOGIN' }]);

  const wrong = await ask('sign-on/v3/mobile/login/viaOtp', signed({ ...phone, otp: '1' }));
  expect(wrong.body.success).toBe(false);
  const right = await ask('sign-on/v3/mobile/login/viaOtp', signed({ ...phone, otp: sms.messages[0].code }));
  expect(right.body.data).toMatchObject(phone);
  expect(right.headers.get('authorization')).toBeTruthy();
});

test('refuses a device that was signed out remotely until the user signs in there again', async () => {
  const phone = { cellNumber: '919876543210' };
  const signInOn = async (device_id: string) => {
    await ask('sign-on/v3/mobile/generateOtp', signed(phone));
    const otp = (await ask('control/sms')).body.messages.at(-1).code;
    const { headers, body } = await ask('sign-on/v3/mobile/login/viaOtp', signed({ ...phone, otp }));
    const [token, client_id] = [headers.get('authorization')!, body.data.clientId];
    const session = { token, client_id, device_id };
    await ask('content/v3/mobile/user/auth/login', { method: 'POST', body: session });
    return { auth: token, client_id };
  };
  const plansOn = async (headers: Record<string, string>) =>
    (await ask('content/v4.1/mobile/plansubscribe/getusersubscription', { headers })).status;

  const [tablet, own] = [await signInOn('tablet'), await signInOn('phone')];
  const body = { device_id: 'tablet' };
  await ask('content/v3/mobile/user/auth/logout', { method: 'POST', body, headers: own });
  expect([await plansOn(tablet), await plansOn(own)]).toEqual([500, 200]);
  expect(await plansOn(await signInOn('tablet'))).toBe(200);
});

test.each([
  [
    'prints a code for whoever has no phone',
    false,
    [expect.stringMatching(/to 919876543210: \d{6} is your code/)],
  ],
  ['that is quiet prints none', true, []],
])('a server %s', async (_what, quiet, printed) => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  const other = await startSampleServer({ quiet });
  await ask('sign-on/v3/mobile/generateOtp', signed({ cellNumber: '919876543210' }), other);
  expect(log.mock.calls.flat()).toEqual(printed);
  log.mockRestore();
  await other.close();
});

test.each([
  ['a genre', 'comedies', { genres: expect.arrayContaining(['Comedy']) }],
  ['a language', 'Kannada', { language: 'Kannada' }],
  ['a language and a kind', 'hindi movies', { language: 'Hindi', content_type: 'movie' }],
  ['a sport', 'cricket match', { format: 'Cricket', content_type: 'sport' }],
])('search finds titles by %s', async (_what, words, about) => {
  const { body } = await ask(`content/v4/mobile/search/all?query=${words}`);
  expect(body.result).toHaveLength(10);
  for (const title of body.result) expect(title).toMatchObject(about);
});

test('search lists names before titles about the query', async () => {
  const { body } = await ask('content/v4/mobile/search/all?query=football&limit=100');
  const isNamed = body.result.map(({ name }: { name: string }) => /football/i.test(name));
  expect(isNamed).toEqual([...isNamed].sort((a, b) => b - a));
  expect(new Set(isNamed).size).toBe(2);
  expect((await ask('content/v4/mobile/search/all?query=monsoons')).body.result).toEqual([]);
});

test('an override changes one section, for as many requests as asked', async () => {
  const section = (name: string) => ask(`content/v2.1/mobile/ranking/?module_name=Home&section=${name}`);
  await override({
    path: 'content/v2.1/mobile/ranking',
    query: { section: 'Trending' },
    status: 503,
    body: { a: 1 },
    times: 1,
  });
  expect((await section('News')).status).toBe(200);
  expect(await section('Trending')).toMatchObject({ status: 503, body: { a: 1 } });
  expect((await section('Trending')).status).toBe(200);
});

test('an override can hold requests and drop connections', async () => {
  const path = 'content/v3/mobile/genre';
  const { body: held } = await override({ path, hold: true, times: 1 });
  let isAnswered = false;
  const answer = ask(path).finally(() => (isAnswered = true));
  await expect.poll(async () => (await ask('control/requests?path=' + path)).body.requests.length).toBe(1);
  expect(isAnswered).toBe(false);
  await ask(`control/overrides/${held.id}/release`, { method: 'POST' });
  expect((await answer).status).toBe(200);

  await override({ path, drop: true });
  await expect(ask(path)).rejects.toThrow();
});
