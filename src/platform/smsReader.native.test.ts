import { expect, test, vi } from 'vitest';
import * as smsReader from './smsReader.native';

const reader = vi.hoisted(() => ({
  emitMessage: (_text: string) => {},
  remove: vi.fn(),
  getOtp: vi.fn(async () => true),
  addListener: (listener: (text: string) => void) => {
    reader.emitMessage = listener;
    return { remove: reader.remove };
  },
}));
vi.mock('react-native-otp-verify', () => reader);

test('keeps reading text messages after the first one or a timeout', () => {
  const messages: string[] = [];
  const stop = smsReader.start((text) => messages.push(text));
  reader.emitMessage('Timeout Error.');
  reader.emitMessage('123456 is your code. FA+9qCX9VSu');
  expect(messages).toEqual(['123456 is your code. FA+9qCX9VSu']);
  expect(reader.getOtp).toHaveBeenCalledTimes(3);
  stop();
  expect(reader.remove).toHaveBeenCalledOnce();
});
