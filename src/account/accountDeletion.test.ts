import { afterEach, expect, test, vi } from 'vitest';
import { SECOND } from '@/utils/dates';

vi.mock('@react-navigation/native', () => ({}));
const { verifyDeleteAccountOtp } = await import('./accountDeletion');

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('waits for the response if the server takes 12 seconds to delete an account', async () => {
  vi.useFakeTimers();
  const respondLate = (_url: string, { signal }: RequestInit) =>
    new Promise<Response>((resolve, reject) => {
      signal!.addEventListener('abort', () => reject(signal!.reason));
      setTimeout(() => resolve(new Response('OK')), 12 * SECOND);
    });
  vi.stubGlobal('fetch', respondLate);
  const response = verifyDeleteAccountOtp('123456', {});
  await vi.advanceTimersByTimeAsync(13 * SECOND);
  expect(await response).toMatchObject({ status: 200 });
});
