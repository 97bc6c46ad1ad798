import { afterEach, expect, test, vi } from 'vitest';
import { plainRequest, refusalMessage } from './plainRequest';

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
  ['{"message":{"text":"Sold out"}}', undefined],
  ['null', undefined],
  ['Bad gateway', undefined],
])('a refusal with the body %s has these words for a person: %s', async (body, words) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status: 400 }));
  expect(await plainRequest.post('https://api.example/order').catch(refusalMessage)).toBe(words);
});

test('nobody waits for ever for a server that never answers', async () => {
  vi.useFakeTimers();
  vi.stubGlobal(
    'fetch',
    (_url: string, { signal }: RequestInit) =>
      new Promise((_resolve, reject) => signal!.addEventListener('abort', () => reject(signal!.reason))),
  );
  const outcome = plainRequest.get('https://api.example/order').catch(({ message }: Error) => message);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await outcome).toBe('The server took too long');
  vi.useRealTimers();
});
