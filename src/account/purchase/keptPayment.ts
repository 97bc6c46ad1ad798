import { paymentRecord, type PaymentRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import type { Payment } from './purchaseState';

// A payment stays on the device until the server has switched its plan on. Everybody has a place of their own, so
// that nobody's payment is reported for somebody else.
const placeOf = (clientId: string) => `unreportedPayment_${clientId}`;

function paymentIn(text: string | null): PaymentRecord {
  try {
    return paymentRecord(JSON.parse(text ?? 'null')) ?? {};
  } catch {
    return {};
  }
}

/**
 * Nothing as well when what was kept is spoilt: no server could be told of it, and purchases must not wait for it.
 * Rejects when the device cannot say whether there is one.
 */
export async function keptPaymentOf(buyer: string): Promise<Payment | undefined> {
  const kept = paymentIn(await storage.get(placeOf(buyer)));
  const { id, planCode, planName = 'your plan', clientId, reportTo, receipt, termBefore } = kept;
  if (!id || !planCode || !reportTo || !receipt || clientId !== buyer) return undefined;
  return { id, planCode, planName, clientId, reportTo, receipt, termBefore };
}

/** A device that cannot keep it still reports it in this run. */
export const keepPayment = (payment: Payment): Promise<void> =>
  storage.set(placeOf(payment.clientId), JSON.stringify(payment)).catch(() => {});

export const forgetPayment = ({ clientId }: Payment): Promise<void> =>
  storage.remove(placeOf(clientId)).catch(() => {});
