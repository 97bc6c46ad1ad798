import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import {
  isRefused,
  listOnPage,
  orNone,
  plainRequest,
  refusalMessage,
  refusalStatus,
  unlessRefused,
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
])('an answer in plain words %s', async (_which, status, anyBody, outcome) => {
  expect(await ask(status, anyBody)).toBe(outcome);
});

test.each([
  ['{"message":"Sold out"}', 'Sold out'],
  ['{"message":{"text":"Sold out"}}', 'Sold out'],
  ['{"message":{"code":7}}', undefined],
  ['null', undefined],
  ['Bad gateway', undefined],
])('a refusal with the body %s has these words for a person: %s', async (body, words) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status: 400 }));
  expect(await plainRequest.post('https://api.example/order').catch(refusalMessage)).toBe(words);
});

test.each([
  ['nothing found', 404, '{"message":"Nothing found"}', {}],
  ['nothing found, in plain words', 404, 'Not Found', {}],
  ['a page of a gateway', 404, '<html><h1>404 Not Found</h1></html>', 404],
  ['a gateway without a server', 404, '404 page not found\n', 404],
  ['a gateway without a route', 404, '{"message":"no Route matched with those values"}', 503],
  ['no content', 204, null, {}],
  ['an empty body', 200, '', {}],
  ['a list', 200, '{"result":[1]}', { result: [1] }],
  ['a failure', 500, '{"message":"Nothing found"}', 500],
])('%s is read where there can be none', async (_what, status, body, read) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
  const answer = orNone(plainRequest.get('https://api.example/plans')).then(
    ({ data }) => data,
    refusalStatus,
  );
  expect(await answer).toEqual(read);
});

test.each([
  ['a title that is saved', { status: 200 }, undefined],
  ['words alone', { status: 'success' }, undefined],
  ['a sign-in that has run out', { status: 401 }, 401],
  ['a failure', { status: 500 }, 500],
  ['a plain no', { success: false }, 400],
])('under a good status, %s is told by the body', async (_what, body, refusal) => {
  vi.stubGlobal('fetch', async () => Response.json(body));
  const answer = unlessRefused(plainRequest.post('https://api.example/add'));
  expect(await answer.then(() => undefined, refusalStatus)).toBe(refusal);
});

test.each([
  ['no list behind the last page', 3, {}, []],
  ['"not found" behind the last page', 3, { status: 404 }, []],
  ['a failure further down', 3, { status: 500 }, undefined],
  ['"not found" at its beginning', undefined, { status: 404 }, []],
  ['no list at its beginning', undefined, {}, undefined],
])('a list whose server sends %s', (_what, page, body, list) => {
  expect(listOnPage(undefined, body, page)).toEqual(list);
});

const PAGE = '<!doctype html><h1>Access denied</h1>';
test.each([
  [403, PAGE, false],
  [404, '404 page not found', false],
  [403, '', true],
  [404, '{"message":"No such account"}', true],
  [401, 'Unauthorized', true],
  [429, '', false],
  [503, PAGE, false],
])(
  'a refusal with %i and the body %j is the word of the service itself: %s',
  async (status, body, expected) => {
    vi.stubGlobal('fetch', async () => new Response(body, { status }));
    expect(await plainRequest.post('https://api.example/login').catch(isRefused)).toBe(expected);
  },
);

describe('a server that lets people wait', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  const never = (signal: AbortSignal) =>
    new Promise<never>((_resolve, reject) => signal.addEventListener('abort', () => reject(signal.reason)));

  /** After how many seconds a request is given up. */
  const patience = async () => {
    const start = Date.now();
    const end = plainRequest.get('https://api.example/order').catch(() => (Date.now() - start) / 1000);
    await vi.advanceTimersByTimeAsync(100_000);
    return end;
  };

  test('is given up later after the first time, since slow mobile data may only need longer', async () => {
    const hang = () => vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => never(signal!));
    hang();
    expect([await patience(), await patience()]).toEqual([10, 60]);
    vi.stubGlobal('fetch', async () => new Response('{}'));
    await patience();
    hang();
    expect(await patience()).toBe(10);
  });

  test('may need a minute for an answer that it has begun', async () => {
    const answer = async (seconds: number) => {
      const body = new Promise((resolve) => setTimeout(() => resolve('{}'), seconds * 1000));
      const { status, headers, ok } = new Response();
      vi.stubGlobal('fetch', async () => ({ status, headers, ok, text: () => body }));
      return patience();
    };
    expect(await answer(59)).toMatchObject({ data: {} });
    // Android hands over what has come by then.
    expect(await answer(61)).toBe(61);
  });
});
