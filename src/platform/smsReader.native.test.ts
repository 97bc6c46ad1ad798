import { afterEach, expect, test, vi } from 'vitest';
import { request } from './phoneNumberHint.native';
import { start } from './smsReader.native';

const reader = vi.hoisted(() => ({
  emitMessage: (_text: string) => {},
  remove: vi.fn(),
  getOtp: vi.fn(async () => true),
  requestHint: vi.fn(),
  addListener: (listener: (text: string) => void) => {
    reader.emitMessage = listener;
    return { remove: reader.remove };
  },
}));
vi.mock('react-native-otp-verify', () => reader);
afterEach(() => vi.useRealTimers());

test('keeps reading after a message or a timeout', () => {
  const texts: string[] = [];
  const stop = start((text) => texts.push(text));
  reader.emitMessage('Timeout Error.');
  reader.emitMessage('123456 is your code. FA+9qCX9VSu');
  expect(texts).toEqual(['123456 is your code. FA+9qCX9VSu']);
  expect(reader.getOtp).toHaveBeenCalledTimes(3);
  stop();
  expect(reader.remove).toHaveBeenCalledOnce();
});

test('rejects if the user closes the phone number picker', async () => {
  vi.useFakeTimers();
  reader.requestHint.mockReturnValueOnce(new Promise(() => {}));
  const rejection = expect(request()).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(10_000);
  await rejection;
});
