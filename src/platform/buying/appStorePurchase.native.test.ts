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
  finishTransaction: vi.fn(async () => {}),
}));
vi.mock('expo-iap', () => store);

beforeEach(() => {
  vi.clearAllMocks();
  store.requestPurchase.mockResolvedValue([PURCHASE]);
  store.getReceiptDataIOS.mockResolvedValue('kept');
});

test('money that was paid is reported, with the best receipt that can be had', async () => {
  const bought = (receiptData: string) => ({ status: 'bought', transactionId: '71', receiptData });
  store.requestReceiptRefreshIOS.mockResolvedValueOnce('fresh');
  expect(await appStorePurchase.buy('gold')).toEqual(bought('fresh'));

  // The person does not give the password for it.
  store.requestReceiptRefreshIOS.mockRejectedValue(new Error('cancelled'));
  store.getReceiptDataIOS.mockResolvedValueOnce('kept');
  expect(await appStorePurchase.buy('gold')).toEqual(bought('kept'));

  // A first purchase can come before there is any receipt.
  store.getReceiptDataIOS.mockResolvedValueOnce('');
  expect(await appStorePurchase.buy('gold')).toEqual(bought('signed'));
});

test.each([
  ['the same plan', {}, '70'],
  ['another plan', { productId: 'silver' }, '71'],
  ['a term that is over', { expirationDateIOS: Date.now() - 1 }, '71'],
  ['something that the store has paid back', { revocationDateIOS: Date.now() }, '71'],
])('an earlier run has paid for %s, and ended before it could tell', async (_what, facts, transactionId) => {
  store.getPendingTransactionsIOS.mockResolvedValueOnce([{ ...PURCHASE, id: '70', ...facts }]);
  expect(await appStorePurchase.buy('gold')).toMatchObject({ status: 'bought', transactionId });
  expect(store.requestPurchase).toHaveBeenCalledTimes(transactionId === '70' ? 0 : 1);
});

test.each([
  ['closed', { code: 'user-cancelled', message: 'User cancelled' }, 'cancelled'],
  ['refused', { code: 'purchase-error', message: 'Failed to request purchase' }, 'failed'],
])('a purchase that is %s', async (_how, problem, status) => {
  store.requestPurchase.mockRejectedValueOnce(Object.assign(new Error(problem.message), problem));
  expect(await appStorePurchase.buy('gold')).toEqual({ status, error: problem.message });
});

test('a purchase of an earlier run is finished, and one that the store no longer knows is left', async () => {
  store.getAvailablePurchases.mockResolvedValue([{ ...PURCHASE, id: '70' }]);
  await appStorePurchase.finish('70');
  await appStorePurchase.finish('69');
  expect(store.finishTransaction).toHaveBeenCalledExactlyOnceWith({
    purchase: expect.objectContaining({ id: '70' }),
    isConsumable: false,
  });
});
