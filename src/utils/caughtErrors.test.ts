import { afterEach, expect, test, vi } from 'vitest';
import { logIfBug, logSdkError, fallbackTo } from './caughtErrors';

afterEach(() => vi.restoreAllMocks());

test('logs a bug once, however often it is caught, and no expected errors', async () => {
  const tell = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = async (): Promise<string> => (undefined as unknown as { name: string }).name;
  const answer = fail();
  expect(await answer.catch(fallbackTo('none'))).toBe('none');
  await answer.catch(logIfBug);
  expect(tell.mock.calls).toEqual([[expect.any(TypeError)]]);
  for (const expected of [new Error('The server is down'), new SyntaxError('No JSON'), undefined, 'closed'])
    logIfBug(expected);
  expect(tell).toHaveBeenCalledOnce();
});

test('warns about failing third-party SDKs in development', () => {
  const [tell, warn] = [vi.spyOn(console, 'error'), vi.spyOn(console, 'warn').mockImplementation(() => {})];
  const error = new Error('DEVELOPER_ERROR');
  logSdkError(error);
  expect([tell.mock.calls, warn.mock.calls]).toEqual([[], [[error]]]);
});
