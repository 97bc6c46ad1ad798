import { beforeEach, expect, test, vi } from 'vitest';
import type { Purchase } from 'expo-iap';
import { appStorePurchase } from './appStorePurchase.native';

const PURCHASE = { id: '71', productId: 'gold', purchaseToken: 'signed' } as Purchase;

const store = vi.hoisted(() => ({
  initConnection: vi.fn(async () => true),
  fetchProducts: vi.fn(async () => []),
  requestPurchase: vi.fn(),
  requestReceiptRefreshIOS: vi.fn(async () => ''),
  getReceiptDataIOS: vi.fn(),
  getAvailablePurchases: vi.fn(),
  getPendingTransactionsIOS: vi.fn(async (): Promise<object[]> => []),
  purchaseUpdatedListener: vi.fn(),
  finishTransaction: vi.fn(async () => {}),
}));
vi.mock('expo-iap', () => store);

beforeEach(() => {
  vi.clearAllMocks();
  store.requestPurchase.mockResolvedValue([PURCHASE]);
  store.getReceiptDataIOS.mockResolvedValue('stored');
});

test('reads the saved receipt without refreshing it', async () => {
  const { transactionId } = (await appStorePurchase.buy('gold')) as { transactionId: string };
  expect(await appStorePurchase.getReceipt(transactionId)).toBe('stored');
  expect(store.requestReceiptRefreshIOS).not.toHaveBeenCalled();
});

// Each refresh may ask for the user's password.
test('refreshes the receipt of a purchase only once', async () => {
  const { transactionId } = (await appStorePurchase.buy('gold')) as { transactionId: string };
  store.requestReceiptRefreshIOS.mockResolvedValueOnce('refreshed');
  expect(await appStorePurchase.getReceipt(transactionId, { shouldRefresh: true })).toBe('refreshed');
  expect(await appStorePurchase.getReceipt(transactionId, { shouldRefresh: true })).toBe('refreshed');
  expect(store.requestReceiptRefreshIOS).toHaveBeenCalledOnce();
});

test('returns the purchase token if there is no receipt', async () => {
  store.requestPurchase.mockResolvedValue([{ ...PURCHASE, id: '72' }]);
  store.getReceiptDataIOS.mockResolvedValue('');
  store.requestReceiptRefreshIOS.mockRejectedValueOnce(new Error('cancelled'));
  await appStorePurchase.buy('gold');
  expect(await appStorePurchase.getReceipt('72')).toBe('signed');

  // If a guest signs in later, their finished purchase is reported again for their account.
  await appStorePurchase.finish('72');
  store.getAvailablePurchases.mockResolvedValue([{ ...PURCHASE, id: '72' }]);
  expect(await appStorePurchase.getReceipt('72')).toBe('signed');
});

test.each([
  ['reuses an unfinished purchase of the same plan', {}, '70'],
  ["doesn't reuse an unfinished purchase of another plan", { productId: 'silver' }, '71'],
  ["doesn't reuse an expired subscription", { expirationDateIOS: Date.now() - 1 }, '71'],
  ["doesn't reuse a renewal", { transactionReasonIOS: 'RENEWAL' }, '71'],
  ["doesn't reuse a refunded purchase", { revocationDateIOS: Date.now() }, '71'],
])('%s', async (_case, overrides, transactionId) => {
  store.getPendingTransactionsIOS.mockResolvedValueOnce([{ ...PURCHASE, id: '70', ...overrides }]);
  expect(await appStorePurchase.buy('gold')).toMatchObject({ status: 'bought', transactionId });
  expect(store.requestPurchase).toHaveBeenCalledTimes(transactionId === '70' ? 0 : 1);
});

test.each([
  ['the user closes the sheet', { code: 'user-cancelled', message: 'User cancelled' }, 'cancelled'],
  ['a parent has to approve', { code: 'deferred-payment', message: 'Payment deferred' }, 'awaitingApproval'],
  [
    'the App Store refuses the purchase',
    { code: 'purchase-error', message: 'Failed to request purchase' },
    'failed',
  ],
])('returns the status $2 when %s', async (_case, error, status) => {
  store.requestPurchase.mockRejectedValueOnce(Object.assign(new Error(error.message), error));
  expect(await appStorePurchase.buy('gold')).toEqual({ status, error: error.message });
});

test('finishes a purchase made before a restart if the App Store still lists it', async () => {
  store.getAvailablePurchases.mockResolvedValue([{ ...PURCHASE, id: '70' }]);
  await appStorePurchase.finish('70');
  await appStorePurchase.finish('69');
  expect(store.finishTransaction).toHaveBeenCalledExactlyOnceWith({
    purchase: expect.objectContaining({ id: '70' }),
    isConsumable: false,
  });
});
