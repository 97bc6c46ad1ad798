import { paymentRecord, type PaymentRecord, type UserSubscription } from '@/constants/records';
import { storage } from '@/platform/storage';
import { noteCaught, otherwise } from '@/utils/caught';
import { planFrom } from './purchaseEnd';
import { isOfStore, type Payment } from './purchaseState';

// A purchase is on the device from before its sheet opens until the server has the last word, or somebody has cancelled
// it. Everybody has places of their own, so that nobody's payment is reported for somebody else. Those of a guest go to
// whoever signs in on this phone next, and stay here until that account has the plan. The App Store can take the money
// days later, when another plan has been bought. So there each plan has a place.
const GUESTS = 'unreportedPayment_guest';
const ownPlace = (clientId: string) => `unreportedPayment_${clientId}`;
const ownerIn = (place: string) => place.split(' ')[0];

function placeOf(payment: Payment): string {
  const owner = payment.isGuests ? GUESTS : ownPlace(payment.clientId);
  return isOfStore(payment) ? `${owner} ${payment.planCode}` : owner;
}

/** Whatever the device has kept in this place. */
export function paymentIn(text: string | null): PaymentRecord {
  try {
    return paymentRecord(JSON.parse(text ?? 'null')) ?? {};
  } catch (error) {
    noteCaught(error);
    return {};
  }
}

function paymentOf(buyer: string, text: string | null): Payment | undefined {
  const kept = paymentIn(text);
  const { id, planCode, planName = 'your plan', reportTo, isGuests, openAt, receipt } = kept;
  // Whoever bought as a guest has an account only when the sheet has said that they have paid.
  const clientId = buyer || (isGuests && !receipt ? kept.clientId : undefined);
  if (!id || !planCode || !reportTo || !clientId || !(receipt || openAt)) return undefined;
  const payment = { ...kept, id, planCode, planName, clientId, reportTo };
  if (isGuests) return guestsPaymentFor(payment, kept.clientId);
  return kept.clientId === clientId ? payment : undefined;
}

/** It is reported for one account at a time: for the guest's, then for that of whoever signs in, then for the next one. */
function guestsPaymentFor(payment: Payment, reportedFor?: string): Payment | undefined {
  const { clientId, guestId = reportedFor, guestsPlan, toldAt, isAccepted } = payment;
  // The guest has the plan, and it waits here for an account of their own.
  if (clientId === guestId && guestsPlan !== undefined) return undefined;
  if (clientId === reportedFor) return { ...payment, guestId };
  // It is the plan of somebody's own account by now. Another report would take it away from there.
  if (reportedFor !== guestId && isAccepted) return undefined;
  // The answer to the guest's report can have been lost, and then nobody knows what their plan is called.
  return { ...payment, guestId, guestsPlan: guestsPlan ?? (toldAt ? '' : undefined), ...UNTOLD };
}

/** Nothing has been said for this account yet, whatever was said for the one before. */
const UNTOLD = { toldAt: undefined, isAccepted: undefined, termBefore: undefined };

/**
 * All that may have been paid, the latest first. What is spoilt is not among it: no server could be told of it, and
 * purchases must not wait for it. Rejects when the device cannot say.
 */
export async function keptPaymentsOf(buyer: string): Promise<Payment[]> {
  const places = await storage.keys();
  const own = [ownPlace(buyer), GUESTS].flatMap((owner) =>
    places.filter((place) => ownerIn(place) === owner),
  );
  const kept = (await storage.getMany(own))
    .flatMap(([, text]) => paymentOf(buyer, text) ?? [])
    .sort((one, other) => (other.openAt ?? 0) - (one.openAt ?? 0));
  // The App Store has ended those before it.
  const latestOfGuest = kept.find(({ isGuests, receipt }) => isGuests && receipt);
  return kept.filter((payment) => payment.guestsPlan === undefined || payment === latestOfGuest);
}

/** A device that cannot keep it still settles it in this run. */
export const keepPayment = (payment: Payment): Promise<void> =>
  storage.set(placeOf(payment), JSON.stringify(payment)).catch(noteCaught);

export const forgetPayment = (payment: Payment): Promise<void> =>
  storage.remove(placeOf(payment)).catch(noteCaught);

/** The guest has the plan, and it waits here for an account of their own. */
export const keepForAccount = (payment: Payment, plans: UserSubscription[]): Promise<void> => {
  const guestsPlan = planFrom(payment, plans)?.subscription_id ?? '';
  return keepPayment({ ...payment, guestId: payment.clientId, guestsPlan });
};

/** The account that this payment has been taken along to goes on without it, as long as it has the same plan. */
export const leaveWithGuest = (payment: Payment, declinedBy: string, isRefused = false): Promise<void> =>
  keepPayment({ ...payment, ...UNTOLD, declinedBy, isRefused });

/** Whether somebody has gone on without this plan, which they have bought as a guest. */
export const isLeftWithGuest = async (clientId: string, planCode?: string): Promise<boolean> =>
  (await keptPaymentsOf(clientId)).some((payment) => payment.planCode === planCode && !!payment.declinedBy);

async function paidByGuests(): Promise<{ place: string; kept: PaymentRecord }[]> {
  const places = (await storage.keys()).filter((place) => ownerIn(place) === GUESTS);
  const notes = await storage.getMany(places);
  return notes
    .map(([place, text]) => ({ place, kept: paymentIn(text) }))
    .filter(({ kept }) => !!kept.receipt);
}

/** The account of the guest who has bought a plan on this phone. Nothing when that plan has an owner, or nobody wants it. */
export async function buyingGuest(): Promise<string | undefined> {
  const paid = await paidByGuests().catch(otherwise([]));
  const { kept } = paid.find(({ kept: { declinedBy, isRefused } }) => !declinedBy || isRefused) ?? {};
  return kept?.guestId ?? kept?.clientId;
}

/** With each plan that the App Store sells, it ends the one before. */
export async function forgetPlansBefore(payment: Payment): Promise<void> {
  const { openAt = 0 } = payment;
  for (const { place, kept } of await paidByGuests()) {
    const isDecided = kept.guestsPlan !== undefined || kept.declinedBy !== undefined;
    if (place !== placeOf(payment) && isDecided && (kept.openAt ?? 0) < openAt) await storage.remove(place);
  }
}
