import { afterEach, expect, test, vi } from 'vitest';
import type { PlatformName } from '../platformName';
import { paymentGateway } from './paymentGateway.native';

const phone = vi.hoisted(() => ({
  platform: 'android' as PlatformName,
  open: vi.fn(),
  emitAppState: (_state: string) => {},
}));
vi.mock('../platformName', () => ({ platformName: () => phone.platform }));
vi.mock('react-native-razorpay', () => ({ default: { open: phone.open } }));
vi.mock('../appState', () => ({
  getAppState: () => 'active',
  onAppStateChange: (listener: (state: string) => void) => {
    phone.emitAppState = listener;
    return () => {};
  },
}));

const ORDER = { key: 'key', name: 'Strimzo', order_id: 'order_1' };
const TRY_AGAIN = 'Something went wrong, please try again.';
const CANCELLED_BY_USER = 'Payment processing cancelled by user';
const createGatewayError = (description: string, reason: string) => ({
  code: 'BAD_REQUEST_ERROR',
  description,
  reason,
});

test.each<[outcome: string, platform: PlatformName, sheetError: object, expected: object]>([
  [
    'is cancelled if the user closes the sheet on Android',
    'android',
    { code: 0, description: CANCELLED_BY_USER },
    { status: 'cancelled', error: CANCELLED_BY_USER },
  ],
  [
    'is cancelled if the user closes the sheet on an iPhone',
    'ios',
    { code: 2, description: CANCELLED_BY_USER },
    { status: 'cancelled', error: CANCELLED_BY_USER },
  ],
  [
    'is cancelled if the user closes the sheet of a newer iPhone SDK',
    'ios',
    {
      code: 0,
      description: CANCELLED_BY_USER,
      details: { error: createGatewayError(CANCELLED_BY_USER, 'payment_cancelled') },
    },
    { status: 'cancelled', error: CANCELLED_BY_USER },
  ],
  [
    "fails with the bank's message if the bank declines it",
    'android',
    {
      code: 5,
      description: JSON.stringify({ error: createGatewayError('Your card was declined', 'card_declined') }),
    },
    { status: 'failed', error: 'Your card was declined' },
  ],
  [
    "fails with the app's own message if the connection breaks on Android",
    'android',
    { code: 2, description: 'undefined' },
    { status: 'failed', error: TRY_AGAIN },
  ],
  [
    "fails with the SDK's message if the connection breaks on an iPhone",
    'ios',
    { code: 0, description: 'No connection' },
    { status: 'failed', error: 'No connection' },
  ],
])('a payment %s', async (_case, platform, sheetError, expected) => {
  phone.platform = platform;
  phone.open.mockRejectedValueOnce(sheetError);
  expect(await paymentGateway.checkout(ORDER)).toEqual(expected);
});

afterEach(() => vi.useRealTimers());

const createCloseError = (reason: string, metadata: object) => ({
  code: 0,
  description: JSON.stringify({ error: { ...createGatewayError(CANCELLED_BY_USER, reason), metadata } }),
});

test.each([
  ['the user closes the sheet before paying', createCloseError('payment_cancelled', {}), 'cancelled'],
  [
    'the user closes the sheet during a payment',
    createCloseError('payment_cancelled', { payment_id: 'pay_1' }),
    'unknown',
  ],
  ['Android closes the sheet during a payment', createCloseError('payment_error', {}), 'unknown'],
  ['the sheet closes without a reason', { code: 0 }, 'unknown'],
  ['the sheet loses its connection', { code: 2, description: 'undefined' }, 'unknown'],
  [
    "the bank doesn't respond",
    { code: 5, description: JSON.stringify({ error: createGatewayError('No answer', 'payment_timed_out') }) },
    'unknown',
  ],
  [
    'the bank declines the payment',
    { code: 5, description: JSON.stringify({ error: createGatewayError('Declined', 'card_declined') }) },
    'failed',
  ],
])('after a minute on the payment sheet, the outcome is $2 if %s', async (_case, error, status) => {
  vi.useFakeTimers();
  phone.platform = 'android';
  phone.open.mockImplementationOnce(async () => {
    vi.setSystemTime(Date.now() + 60_000);
    throw error;
  });
  expect(await paymentGateway.checkout(ORDER)).toMatchObject({ status });
});

test('reports an unknown outcome if the user returns to the app without a result from the sheet', async () => {
  vi.useFakeTimers();
  phone.platform = 'android';
  phone.open.mockReturnValueOnce(new Promise(() => {}));
  const onResult = vi.fn();
  void paymentGateway.checkout(ORDER).then(onResult);
  phone.emitAppState('background');
  // The sheet stays open while the user looks for their card.
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(onResult).not.toHaveBeenCalled();

  phone.emitAppState('active');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(onResult).toHaveBeenCalledWith({ status: 'unknown', error: TRY_AGAIN });
});
