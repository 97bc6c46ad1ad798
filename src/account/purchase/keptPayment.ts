import { paymentRecord, type PaymentRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import type { Payment } from './purchaseState';

// A purchase is on the device from before its sheet opens until the server has the last word. Everybody has a place of
// their own, so that nobody's payment is reported for somebody else. That of a guest goes to whoever signs in on this
// phone next, as the guest's plans do.
const GUESTS = 'unreportedPayment_guest';
const ownPlace = (clientId: string) => `unreportedPayment_${clientId}`;
const placeOf = ({ clientId, isGuests }: Payment) => (isGuests ? GUESTS : ownPlace(clientId));

function paymentIn(text: string | null): PaymentRecord {
  try {
    return paymentRecord(JSON.parse(text ?? 'null')) ?? {};
  } catch {
    return {};
  }
}

async function paymentAt(place: string, buyer: string): Promise<Payment | undefined> {
  const kept = paymentIn(await storage.get(place));
  const { id, planCode, planName = 'your plan', reportTo, isGuests, openAt, receipt } = kept;
  // Whoever bought as a guest has an account only when the sheet has said that they have paid.
  const clientId = buyer || (isGuests && !receipt ? kept.clientId : undefined);
  const isBuyers = isGuests || kept.clientId === clientId;
  if (!id || !planCode || !reportTo || !clientId || !isBuyers || !(receipt || openAt)) return undefined;
  return { ...kept, id, planCode, planName, clientId, reportTo };
}

/**
 * Nothing as well when what was kept is spoilt: no server could be told of it, and purchases must not wait for it.
 * Rejects when the device cannot say whether there is one.
 */
export const keptPaymentOf = async (buyer: string): Promise<Payment | undefined> =>
  (buyer ? await paymentAt(ownPlace(buyer), buyer) : undefined) ?? paymentAt(GUESTS, buyer);

/** A device that cannot keep it still settles it in this run. */
export const keepPayment = (payment: Payment): Promise<void> =>
  storage.set(placeOf(payment), JSON.stringify(payment)).catch(() => {});

export const forgetPayment = (payment: Payment): Promise<void> =>
  storage.remove(placeOf(payment)).catch(() => {});
