import { paymentRecord, type PaymentRecord } from '@/constants/records';
import { storage } from '@/platform/storage';
import type { Payment } from './purchaseState';

// A purchase is on the device from before its sheet opens until the server has the last word. Everybody has places of
// their own, so that nobody's payment is reported for somebody else. Those of a guest go to whoever signs in on this
// phone next, as the guest's plans do. The App Store can take the money days later, when another plan has been bought.
// So there each plan has a place.
const GUESTS = 'unreportedPayment_guest';
const ownPlace = (clientId: string) => `unreportedPayment_${clientId}`;
const ownerIn = (place: string) => place.split(' ')[0];

function placeOf({ clientId, isGuests, reportTo, planCode }: Payment): string {
  const place = isGuests ? GUESTS : ownPlace(clientId);
  return reportTo === 'gateway' ? place : `${place} ${planCode}`;
}

function paymentIn(text: string | null): PaymentRecord {
  try {
    return paymentRecord(JSON.parse(text ?? 'null')) ?? {};
  } catch {
    return {};
  }
}

function paymentOf(buyer: string, text: string | null): Payment | undefined {
  const kept = paymentIn(text);
  const { id, planCode, planName = 'your plan', reportTo, isGuests, openAt, receipt } = kept;
  // Whoever bought as a guest has an account only when the sheet has said that they have paid.
  const clientId = buyer || (isGuests && !receipt ? kept.clientId : undefined);
  const isBuyers = isGuests || kept.clientId === clientId;
  if (!id || !planCode || !reportTo || !clientId || !isBuyers || !(receipt || openAt)) return undefined;
  return { ...kept, id, planCode, planName, clientId, reportTo };
}

/**
 * All that may have been paid. What is spoilt is not among it: no server could be told of it, and purchases must not wait
 * for it. Rejects when the device cannot say.
 */
export async function keptPaymentsOf(buyer: string): Promise<Payment[]> {
  const places = await storage.keys();
  const own = [ownPlace(buyer), GUESTS].flatMap((owner) =>
    places.filter((place) => ownerIn(place) === owner),
  );
  const payments = (await storage.getMany(own)).map(([place, text]) => ({
    place,
    payment: paymentOf(buyer, text),
  }));
  for (const { place, payment } of payments) if (payment) await bringToPlace(payment, place);
  return payments.flatMap(({ payment }) => payment ?? []);
}

/** Earlier versions kept all of a person's payments in one place, where nobody would forget one of the App Store. */
async function bringToPlace(payment: Payment, place: string): Promise<void> {
  if (place === placeOf(payment)) return;
  await keepPayment(payment);
  await storage.remove(place).catch(() => {});
}

/** A device that cannot keep it still settles it in this run. */
export const keepPayment = (payment: Payment): Promise<void> =>
  storage.set(placeOf(payment), JSON.stringify(payment)).catch(() => {});

export const forgetPayment = (payment: Payment): Promise<void> =>
  storage.remove(placeOf(payment)).catch(() => {});
