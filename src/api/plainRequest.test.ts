import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { config } from '@/platform/config';
import { isServerSilent, getRemainingRetryAfter } from '@/platform/serverHealth';
import {
  isRefused,
  getPageEntries,
  emptyIfNotFound,
  plainRequest,
  refusalMessage,
  refusalStatus,
} from './plainRequest';

afterEach(() => vi.unstubAllGlobals());

const ask = (status: number, anyBody: boolean) => {
  vi.stubGlobal('fetch', async () => new Response('Done', { status }));
  return plainRequest.post('https://api.example/delete', {}, { anyBody }).then(
    () => 'done',
    () => 'failed',
  );
};

test.each([
  ['whose status says it all', 200, true, 'done'],
  ['that should have brought a record', 200, false, 'failed'],
  ['that refuses', 500, true, 'failed'],
])('a plain text answer %s', async (_which, status, anyBody, outcome) => {
  expect(await ask(status, anyBody)).toBe(outcome);
});

const PAGE = '<!doctype html><title>Welcome</title>';

test.each([
  ['GET', 'title', PAGE, ['GET /title: nothing readable. Looked for: JSON; came: a web page.']],
  ['GET', 'plans', 'Done', ['GET /plans: nothing readable. Looked for: JSON; came: a text.']],
  ['PUT', 'taste', PAGE, ['PUT /taste: nothing readable. Looked for: JSON; came: a web page.']],
  ['PUT', 'taste/new', 'Done', []],
])('warns about an unreadable answer to %s %s: %s', async (method, path, body, said) => {
  vi.stubGlobal('fetch', async () => new Response(body));
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const url = `https://api.example/${path}`;
  const request = method === 'GET' ? plainRequest.get(url) : plainRequest.put(url, {}, { anyBody: true });
  await request.catch(() => {});
  expect(warn.mock.calls.flat()).toEqual(said);
  warn.mockRestore();
});

test.each([
  ['{"message":"Sold out"}', 'Sold out'],
  ['{"message":{"text":"Sold out"}}', 'Sold out'],
  ['{"message":{"code":7}}', undefined],
  ['null', undefined],
  ['Bad gateway', undefined],
])('a refusal with body %s has this message for the user: %s', async (body, words) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status: 400 }));
  expect(await plainRequest.post('https://api.example/order').catch(refusalMessage)).toBe(words);
});

test.each([
  ['nothing is there', 404, '', {}],
  ['a search brings nothing', 200, 'null', {}],
  ['there is something', 200, '{"result":[1]}', { result: [1] }],
  ['the server is down', 500, '', 500],
])('a request that may find nothing, when %s', async (_what, status, body, read) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
  const answer = emptyIfNotFound(plainRequest.post('https://api.example/search'));
  expect(await answer.then(({ data }) => data, refusalStatus)).toEqual(read);
});

test.each([
  ['no list behind the last page', 3, []],
  ['no list at its beginning', undefined, undefined],
])('a list whose server sends %s', (_what, page, list) => {
  expect(getPageEntries(undefined, page)).toEqual(list);
});

test.each([
  [400, true],
  [404, true],
  [408, false],
  [429, false],
  [503, false],
])('status %i is a final refusal: %s', async (status, expected) => {
  vi.stubGlobal('fetch', async () => new Response('', { status }));
  expect(await plainRequest.post('https://api.example/login').catch(isRefused)).toBe(expected);
});

describe('a slow or busy server', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  const never = (signal: AbortSignal) =>
    new Promise<never>((_resolve, reject) => signal.addEventListener('abort', () => reject(signal.reason)));

  /** Resolves with the seconds until a request times out, or with its response. */
  const patience = async () => {
    const start = Date.now();
    const end = plainRequest.get('https://api.example/order').catch(() => (Date.now() - start) / 1000);
    await vi.advanceTimersByTimeAsync(100_000);
    return end;
  };

  test('gets more time after a timeout, as mobile data may just be slow', async () => {
    const hang = () => vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => never(signal!));
    hang();
    expect([await patience(), await patience()]).toEqual([10, 60]);
    vi.stubGlobal('fetch', async () => new Response('{}'));
    await patience();
    hang();
    expect(await patience()).toBe(10);
  });

  test.each([
    ['seconds', '120'],
    ['a time by its own clock', 'Wed, 30 Dec 2026 12:02:00 GMT'],
  ])('says how long to wait in %s', async (_unit, wish) => {
    const headers = { 'Retry-After': wish, Date: 'Wed, 30 Dec 2026 12:00:00 GMT' };
    vi.stubGlobal('fetch', async () => new Response('', { status: 429, headers }));
    await plainRequest.get('/busy').catch(() => {});
    expect(getRemainingRetryAfter()).toBe(120_000);
    vi.stubGlobal('fetch', async () => new Response('{}'));
    await plainRequest.get('/well');
    expect(getRemainingRetryAfter()).toBe(0);
  });

  test('gets a minute to finish an answer that it has started', async () => {
    const answer = async (seconds: number) => {
      const body = new Promise((resolve) => setTimeout(() => resolve('{}'), seconds * 1000));
      const { status, headers, ok } = new Response();
      vi.stubGlobal('fetch', async () => ({ status, headers, ok, text: () => body }));
      return patience();
    };
    expect(await answer(59)).toMatchObject({ data: {} });
    // On Android, an aborted read resolves with what has arrived so far.
    expect(await answer(61)).toBe(61);
  });
});

test("doesn't mistake a request that can't be built for a lost connection", async () => {
  const tell = vi.spyOn(console, 'error').mockImplementation(() => {});
  const body: { self?: object } = {};
  body.self = body;
  expect(await plainRequest.post('https://api.example/order', body).catch(refusalStatus)).toBeUndefined();
  expect(tell).toHaveBeenCalledWith(expect.any(TypeError));
  tell.mockRestore();
});

test('a server that only sends errors with status 200 counts as down, until it sends content', async () => {
  const hear = async (body: string) => {
    vi.stubGlobal('fetch', async () => new Response(body));
    await plainRequest.get(`${config.APP_API_URL}widgets`).catch(() => {});
    return isServerSilent();
  };
  for (let count = 1; count < 20; count += 1)
    await hear('{"success":false,"message":"Index 0 out of bounds"}');
  expect(await hear('{"success":false,"message":"Index 0 out of bounds"}')).toBe(true);
  expect(await hear('{"result":[]}')).toBe(false);
});
