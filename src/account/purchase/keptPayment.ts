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

/** Earlier versions kept all of a person's payments there, where nobody would forget one of the App Store. */
const commonPlace = ({ clientId, isGuests }: Payment) => (isGuests ? GUESTS : ownPlace(clientId));
const placeOf = (payment: Payment) =>
  payment.reportTo === 'gateway' ? commonPlace(payment) : `${commonPlace(payment)} ${payment.planCode}`;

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

/** A device that is full leaves it where it is. */
async function bringToPlace(payment: Payment, place: string): Promise<void> {
  if (place === placeOf(payment)) return;
  await write(payment).then(
    () => storage.remove(place),
    () => {},
  );
}

const write = (payment: Payment) => storage.set(placeOf(payment), JSON.stringify(payment));

/** A device that cannot keep it still settles it in this run. */
export const keepPayment = (payment: Payment): Promise<void> => write(payment).catch(() => {});

export async function forgetPayment(payment: Payment): Promise<void> {
  const [place, common] = [placeOf(payment), commonPlace(payment)];
  await storage.remove(place).catch(() => {});
  if (place === common) return;
  const left = paymentIn(await storage.get(common).catch(() => null));
  if (left.planCode === payment.planCode) await storage.remove(common).catch(() => {});
}
