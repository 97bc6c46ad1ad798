import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { config } from '@/platform/config';
import { isContentServerDown, getRemainingRetryAfter } from '@/platform/serverHealth';
import {
  isFinalFailure,
  getPageEntries,
  emptyIfNotFound,
  httpRequest,
  getRefusalMessage,
  getErrorStatus,
} from './httpRequest';

afterEach(() => vi.unstubAllGlobals());

const sendRequest = (status: number, isContentOptional: boolean) => {
  vi.stubGlobal('fetch', async () => new Response('Done', { status }));
  return httpRequest.post('https://api.example/delete', {}, { isContentOptional }).then(
    () => 'done',
    () => 'failed',
  );
};

test.each([
  ['accepts plain text if content is optional', 200, true, 'done'],
  ['rejects plain text if content is required', 200, false, 'failed'],
  ['rejects a server error in plain text', 500, true, 'failed'],
])('%s', async (_case, status, isContentOptional, outcome) => {
  expect(await sendRequest(status, isContentOptional)).toBe(outcome);
});

const HTML_PAGE = '<!doctype html><title>Welcome</title>';

test.each([
  [
    'warns about a web page instead of JSON',
    'GET',
    'title',
    HTML_PAGE,
    ['GET /title: no readable content. Expected: JSON. Received: a web page.'],
  ],
  [
    'warns about plain text instead of JSON',
    'GET',
    'plans',
    'Done',
    ['GET /plans: no readable content. Expected: JSON. Received: plain text.'],
  ],
  [
    'warns about a web page even if the caller needs no content',
    'PUT',
    'taste',
    HTML_PAGE,
    ['PUT /taste: no readable content. Expected: JSON. Received: a web page.'],
  ],
  ["doesn't warn about plain text if the caller needs no content", 'PUT', 'taste/new', 'Done', []],
])('%s', async (_case, method, path, body, warnings) => {
  vi.stubGlobal('fetch', async () => new Response(body));
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const url = `https://api.example/${path}`;
  const request =
    method === 'GET' ? httpRequest.get(url) : httpRequest.put(url, {}, { isContentOptional: true });
  await request.catch(() => {});
  expect(warn.mock.calls.flat()).toEqual(warnings);
  warn.mockRestore();
});

test.each([
  ["finds the server's message in a refusal", '{"message":"Sold out"}', 'Sold out'],
  ["finds the server's message in a nested record", '{"message":{"text":"Sold out"}}', 'Sold out'],
  ['finds no message in a refusal with only an error code', '{"message":{"code":7}}', 'none'],
  ['finds no message in a refusal whose body is null', 'null', 'none'],
  ['finds no message in a refusal in plain text', 'Bad gateway', 'none'],
])('%s', async (_case, body, message) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status: 400 }));
  const refusalMessage = await httpRequest.post('https://api.example/order').catch(getRefusalMessage);
  expect(refusalMessage ?? 'none').toBe(message);
});

test.each([
  ['returns an empty record after status 404', 404, '', {}],
  ['returns an empty record if the response is null', 200, 'null', {}],
  ['returns the data of a successful response', 200, '{"result":[1]}', { result: [1] }],
  ['fails after a server error', 500, '', 500],
])('a request for optional data %s', async (_case, status, body, expected) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
  const response = emptyIfNotFound(httpRequest.post('https://api.example/search'));
  expect(await response.then(({ data }) => data, getErrorStatus)).toEqual(expected);
});

test.each([
  ['treats a later page without a list as empty', 3, []],
  ['treats a first page without a list as a failure', undefined, undefined],
])('%s', (_case, page, list) => {
  expect(getPageEntries(undefined, page)).toEqual(list);
});

test.each([
  [400, 'is final', true],
  [404, 'is final', true],
  [408, 'may be temporary', false],
  [429, 'may be temporary', false],
  [503, 'may be temporary', false],
])('a failure with status %i %s', async (status, _meaning, isFinal) => {
  vi.stubGlobal('fetch', async () => new Response('', { status }));
  expect(await httpRequest.post('https://api.example/login').catch(isFinalFailure)).toBe(isFinal);
});

describe('with a slow or busy server', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  const rejectWhenAborted = (signal: AbortSignal) =>
    new Promise<never>((_resolve, reject) => signal.addEventListener('abort', () => reject(signal.reason)));

  /** Resolves with the seconds until the request timed out, or with its response. */
  const getTimeoutOrResponse = async () => {
    const start = Date.now();
    const end = httpRequest.get('https://api.example/order').catch(() => (Date.now() - start) / 1000);
    await vi.advanceTimersByTimeAsync(100_000);
    return end;
  };

  test('extends the timeout from 10 to 60 seconds until the server responds quickly again', async () => {
    const stubHangingServer = () =>
      vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => rejectWhenAborted(signal!));
    stubHangingServer();
    expect([await getTimeoutOrResponse(), await getTimeoutOrResponse()]).toEqual([10, 60]);
    vi.stubGlobal('fetch', async () => new Response('{}'));
    await getTimeoutOrResponse();
    stubHangingServer();
    expect(await getTimeoutOrResponse()).toBe(10);
  });

  const requestFromBusyServer = async (retryAfter: string) => {
    const headers = { 'Retry-After': retryAfter, Date: 'Wed, 30 Dec 2026 12:00:00 GMT' };
    vi.stubGlobal('fetch', async () => new Response('', { status: 429, headers }));
    await httpRequest.get('/busy').catch(() => {});
  };

  test.each([
    ['a number of seconds', '120'],
    ["a date, using the server's clock", 'Wed, 30 Dec 2026 12:02:00 GMT'],
  ])('reads the retry delay from %s', async (_case, retryAfter) => {
    await requestFromBusyServer(retryAfter);
    expect(getRemainingRetryAfter()).toBe(120_000);
  });

  test('no longer delays retries after a success', async () => {
    await requestFromBusyServer('120');
    vi.stubGlobal('fetch', async () => new Response('{}'));
    await httpRequest.get('/healthy');
    expect(getRemainingRetryAfter()).toBe(0);
  });

  test('waits up to a minute for the body of a response', async () => {
    const requestWithBodyDelay = async (seconds: number) => {
      const body = new Promise((resolve) => setTimeout(() => resolve('{}'), seconds * 1000));
      const { status, headers, ok } = new Response();
      vi.stubGlobal('fetch', async () => ({ status, headers, ok, text: () => body }));
      return getTimeoutOrResponse();
    };
    expect(await requestWithBodyDelay(59)).toMatchObject({ data: {} });
    // As on Android, the aborted read resolves with what has arrived so far.
    expect(await requestWithBodyDelay(61)).toBe(61);
  });
});

test("logs a bug if a request's body can't be converted to JSON", async () => {
  const logError = vi.spyOn(console, 'error').mockImplementation(() => {});
  const body: { self?: object } = {};
  body.self = body;
  expect(await httpRequest.post('https://api.example/order', body).catch(getErrorStatus)).toBeUndefined();
  expect(logError).toHaveBeenCalledWith(expect.any(TypeError));
  logError.mockRestore();
});

test('treats the content server as down after 20 errors with status 200, until it sends content', async () => {
  const respondAndCheckIfDown = async (body: string) => {
    vi.stubGlobal('fetch', async () => new Response(body));
    await httpRequest.get(`${config.APP_API_URL}widgets`).catch(() => {});
    return isContentServerDown();
  };
  for (let count = 1; count < 20; count += 1)
    await respondAndCheckIfDown('{"success":false,"message":"Index 0 out of bounds"}');
  expect(await respondAndCheckIfDown('{"success":false,"message":"Index 0 out of bounds"}')).toBe(true);
  expect(await respondAndCheckIfDown('{"result":[]}')).toBe(false);
});
