import { expect, test, vi } from 'vitest';
import * as smsReader from './smsReader.native';

const otpSdk = vi.hoisted(() => ({
  emitMessage: (_text: string) => {},
  remove: vi.fn(),
  getOtp: vi.fn(async () => true),
  addListener: (listener: (text: string) => void) => {
    otpSdk.emitMessage = listener;
    return { remove: otpSdk.remove };
  },
}));
vi.mock('react-native-otp-verify', () => otpSdk);

test('keeps reading text messages after the first one or a timeout', () => {
  const messages: string[] = [];
  const stop = smsReader.start((text) => messages.push(text));
  otpSdk.emitMessage('Timeout Error.');
  otpSdk.emitMessage('123456 is your code. FA+9qCX9VSu');
  expect(messages).toEqual(['123456 is your code. FA+9qCX9VSu']);
  expect(otpSdk.getOtp).toHaveBeenCalledTimes(3);
  stop();
  expect(otpSdk.remove).toHaveBeenCalledOnce();
});
