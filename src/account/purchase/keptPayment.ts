import { isRecord } from '@/constants/shapes';
import { storage } from '@/platform/storage';
import type { Payment } from './purchaseState';

// A payment stays on the device until the server has switched its plan on. Everybody has a place of their own, so
// that nobody's payment is reported for somebody else.
const placeOf = (clientId: string) => `unreportedPayment_${clientId}`;

export async function keptPaymentOf(clientId: string): Promise<Payment | undefined> {
  try {
    const kept: unknown = JSON.parse((await storage.get(placeOf(clientId))) ?? 'null');
    return isRecord(kept) && kept.clientId === clientId && kept.receipt ? (kept as Payment) : undefined;
  } catch {
    return undefined;
  }
}

/** A device that cannot keep it still reports it in this run. */
export const keepPayment = (payment: Payment): Promise<void> =>
  storage.set(placeOf(payment.clientId), JSON.stringify(payment)).catch(() => {});

export const forgetPayment = ({ clientId }: Payment): Promise<void> =>
  storage.remove(placeOf(clientId)).catch(() => {});
