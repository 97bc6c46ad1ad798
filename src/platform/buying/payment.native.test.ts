import { afterEach, expect, test, vi } from 'vitest';
import type { PlatformName } from '../platformName';
import { payment } from './payment.native';

const phone = vi.hoisted(() => ({
  name: 'android' as PlatformName,
  open: vi.fn(),
  tellState: (_state: string) => {},
}));
vi.mock('../platformName', () => ({ platformName: () => phone.name }));
vi.mock('react-native-razorpay', () => ({ default: { open: phone.open } }));
vi.mock('../appState', () => ({
  currentAppState: () => 'active',
  onAppStateChange: (listener: (state: string) => void) => {
    phone.tellState = listener;
    return () => {};
  },
}));

const ORDER = { key: 'key', name: 'Strimzo', order_id: 'order_1' };
const TRY_AGAIN = 'Something went wrong, please try again.';
const BY_USER = 'Payment processing cancelled by user';
const answer = (description: string, reason: string) => ({ code: 'BAD_REQUEST_ERROR', description, reason });

test.each<[what: string, name: PlatformName, problem: object, status: string, error: string]>([
  ['somebody closes the sheet', 'android', { code: 0, description: BY_USER }, 'cancelled', BY_USER],
  ['somebody closes the sheet', 'ios', { code: 2, description: BY_USER }, 'cancelled', BY_USER],
  [
    'somebody closes the sheet of the newer SDK',
    'ios',
    { code: 0, description: BY_USER, details: { error: answer(BY_USER, 'payment_cancelled') } },
    'cancelled',
    BY_USER,
  ],
  [
    'the bank refuses',
    'android',
    { code: 5, description: JSON.stringify({ error: answer('Your card was declined', 'card_declined') }) },
    'failed',
    'Your card was declined',
  ],
  ['the connection breaks', 'android', { code: 2, description: 'undefined' }, 'failed', TRY_AGAIN],
  ['the connection breaks', 'ios', { code: 0, description: 'No connection' }, 'failed', 'No connection'],
])('%s (%s)', async (_what, name, problem, status, error) => {
  phone.name = name;
  phone.open.mockRejectedValueOnce(problem);
  expect(await payment.checkout(ORDER)).toEqual({ status, error });
});

afterEach(() => vi.useRealTimers());

const closed = (reason: string, metadata: object) => ({
  code: 0,
  description: JSON.stringify({ error: { ...answer(BY_USER, reason), metadata } }),
});

test.each([
  ['is closed before any payment has begun', closed('payment_cancelled', {}), 'cancelled'],
  ['is closed under a payment', closed('payment_cancelled', { payment_id: 'pay_1' }), 'unknown'],
  ['Android closes', closed('payment_error', {}), 'unknown'],
  ['closes without a word', { code: 0 }, 'unknown'],
  ['breaks', { code: 2, description: 'undefined' }, 'unknown'],
  [
    'hears nothing of the bank',
    { code: 5, description: JSON.stringify({ error: answer('No answer', 'payment_timed_out') }) },
    'unknown',
  ],
  [
    'hears that the bank refuses',
    { code: 5, description: JSON.stringify({ error: answer('Declined', 'card_declined') }) },
    'failed',
  ],
])('a sheet that %s after enough time to pay', async (_how, problem, status) => {
  vi.useFakeTimers();
  phone.name = 'android';
  phone.open.mockImplementationOnce(async () => {
    vi.setSystemTime(Date.now() + 60_000);
    throw problem;
  });
  expect(await payment.checkout(ORDER)).toMatchObject({ status });
});

test('ends a payment that Android never answers once the app is in front again', async () => {
  vi.useFakeTimers();
  phone.name = 'android';
  phone.open.mockReturnValueOnce(new Promise(() => {}));
  const ended = vi.fn();
  void payment.checkout(ORDER).then(ended);
  phone.tellState('background');
  // The user is looking for their card.
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(ended).not.toHaveBeenCalled();

  phone.tellState('active');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(ended).toHaveBeenCalledWith({ status: 'unknown', error: TRY_AGAIN });
});
