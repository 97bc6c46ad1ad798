import { afterEach, expect, test, vi } from 'vitest';
import { logIfBug, logSdkError, fallbackTo } from './caughtErrors';

afterEach(() => vi.restoreAllMocks());

test('logs each bug once, however often it is caught', async () => {
  const logError = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = async (): Promise<string> => (undefined as unknown as { name: string }).name;
  const rejected = fail();
  expect(await rejected.catch(fallbackTo('none'))).toBe('none');
  await rejected.catch(logIfBug);
  expect(logError.mock.calls).toEqual([[expect.any(TypeError)]]);
});

test("doesn't log errors that may not be bugs", () => {
  const logError = vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const otherError of [new Error('The server is down'), new SyntaxError('No JSON'), undefined, 'closed'])
    logIfBug(otherError);
  expect(logError).not.toHaveBeenCalled();
});

test('warns about failing third-party SDKs in development', () => {
  const [logError, warn] = [
    vi.spyOn(console, 'error'),
    vi.spyOn(console, 'warn').mockImplementation(() => {}),
  ];
  const error = new Error('DEVELOPER_ERROR');
  logSdkError(error);
  expect([logError.mock.calls, warn.mock.calls]).toEqual([[], [[error]]]);
});
