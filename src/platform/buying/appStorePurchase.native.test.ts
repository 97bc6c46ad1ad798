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
  store.getReceiptDataIOS.mockResolvedValue('kept');
});

test("doesn't ask for a password if the receipt on the phone will do", async () => {
  const { transactionId } = (await appStorePurchase.buy('gold')) as { transactionId: string };
  expect(await appStorePurchase.receipt(transactionId, false)).toBe('kept');
  expect(store.requestReceiptRefreshIOS).not.toHaveBeenCalled();

  store.requestReceiptRefreshIOS.mockResolvedValueOnce('fresh');
  expect(await appStorePurchase.receipt(transactionId, true)).toBe('fresh');
  expect(await appStorePurchase.receipt(transactionId, true)).toBe('fresh');
  expect(store.requestReceiptRefreshIOS).toHaveBeenCalledOnce();
});

test('falls back to the purchase token if there is no receipt and the user gives no password', async () => {
  store.requestPurchase.mockResolvedValue([{ ...PURCHASE, id: '72' }]);
  store.getReceiptDataIOS.mockResolvedValue('');
  store.requestReceiptRefreshIOS.mockRejectedValueOnce(new Error('cancelled'));
  await appStorePurchase.buy('gold');
  expect(await appStorePurchase.receipt('72', false)).toBe('signed');

  // A guest's purchase is reported again for the account that they sign in to.
  await appStorePurchase.finish('72');
  store.getAvailablePurchases.mockResolvedValue([{ ...PURCHASE, id: '72' }]);
  expect(await appStorePurchase.receipt('72', false)).toBe('signed');
});

test.each([
  ['the same plan', {}, '70'],
  ['another plan', { productId: 'silver' }, '71'],
  ['a term that is over', { expirationDateIOS: Date.now() - 1 }, '71'],
  ['a term by which the store has renewed it', { transactionReasonIOS: 'RENEWAL' }, '71'],
  ['something that the store has paid back', { revocationDateIOS: Date.now() }, '71'],
])(
  'buying a plan when an earlier run has left an unfinished payment for %s',
  async (_what, facts, transactionId) => {
    store.getPendingTransactionsIOS.mockResolvedValueOnce([{ ...PURCHASE, id: '70', ...facts }]);
    expect(await appStorePurchase.buy('gold')).toMatchObject({ status: 'bought', transactionId });
    expect(store.requestPurchase).toHaveBeenCalledTimes(transactionId === '70' ? 0 : 1);
  },
);

test.each([
  ['closed', { code: 'user-cancelled', message: 'User cancelled' }, 'cancelled'],
  ['left to a parent', { code: 'deferred-payment', message: 'Payment deferred' }, 'waiting'],
  ['refused', { code: 'purchase-error', message: 'Failed to request purchase' }, 'failed'],
])('a purchase that is %s', async (_how, problem, status) => {
  store.requestPurchase.mockRejectedValueOnce(Object.assign(new Error(problem.message), problem));
  expect(await appStorePurchase.buy('gold')).toEqual({ status, error: problem.message });
});

test("finishes a purchase of an earlier run, but not one that the store doesn't know", async () => {
  store.getAvailablePurchases.mockResolvedValue([{ ...PURCHASE, id: '70' }]);
  await appStorePurchase.finish('70');
  await appStorePurchase.finish('69');
  expect(store.finishTransaction).toHaveBeenCalledExactlyOnceWith({
    purchase: expect.objectContaining({ id: '70' }),
    isConsumable: false,
  });
});
