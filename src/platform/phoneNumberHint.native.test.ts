import { afterEach, expect, test, vi } from 'vitest';
import * as phoneNumberHint from './phoneNumberHint.native';

const requestHint = vi.hoisted(() => vi.fn());
vi.mock('react-native-otp-verify', () => ({ requestHint }));
afterEach(() => vi.useRealTimers());

test('rejects if the phone number picker closes without a response', async () => {
  vi.useFakeTimers();
  requestHint.mockReturnValueOnce(new Promise(() => {}));
  const rejection = expect(phoneNumberHint.request()).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(10_000);
  await rejection;
});
