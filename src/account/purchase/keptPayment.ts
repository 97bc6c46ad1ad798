import { paymentRecord, type PaymentRecord, type UserSubscription } from '@/constants/records';
import { storage } from '@/platform/storage';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { findPaidPlan } from './purchaseEnd';
import { isAppStorePayment, type Payment } from './purchaseState';

// A purchase is stored from before its payment sheet opens until the server has decided, or the user has cancelled.
// Each user has their own storage keys, so that no payment is reported for the wrong account. A guest's payment goes to
// the next user who signs in on this phone, and stays here until that account has the plan. The App Store may charge
// days later, after another plan was bought, so its payments have a key for each plan.
const GUEST_KEY = 'unreportedPayment_guest';
const userKey = (clientId: string) => `unreportedPayment_${clientId}`;
const ownerKeyOf = (place: string) => place.split(' ')[0];

function storageKeyOf(payment: Payment): string {
  const owner = payment.isGuests ? GUEST_KEY : userKey(payment.clientId);
  return isAppStorePayment(payment) ? `${owner} ${payment.planCode}` : owner;
}

/** Reads a stored payment. Returns {} if there is none, or if it's corrupt. */
export function parsePayment(text: string | null): PaymentRecord {
  try {
    return paymentRecord(JSON.parse(text ?? 'null')) ?? {};
  } catch (error) {
    logIfBug(error);
    return {};
  }
}

function restorePayment(buyer: string, text: string | null): Payment | undefined {
  const kept = parsePayment(text);
  const { id, planCode, planName = 'your plan', reportTo, isGuests, openAt, receipt } = kept;
  // Guests get an account only after the sheet has confirmed their payment.
  const clientId = buyer || (isGuests && !receipt ? kept.clientId : undefined);
  if (!id || !planCode || !reportTo || !clientId || !(receipt || openAt)) return undefined;
  const payment = { ...kept, id, planCode, planName, clientId, reportTo };
  if (isGuests) return guestsPaymentFor(payment, kept.clientId);
  return kept.clientId === clientId ? payment : undefined;
}

/**
 * Prepares a guest's payment to be reported for this account, if it should be. It's reported for one account at a time:
 * the guest's, then that of the user who signs in, then the next.
 */
function guestsPaymentFor(payment: Payment, reportedFor?: string): Payment | undefined {
  const { clientId, guestId = reportedFor, guestsPlan, toldAt, isAccepted } = payment;
  // The guest has the plan. The payment waits here until they sign in.
  if (clientId === guestId && guestsPlan !== undefined) return undefined;
  if (clientId === reportedFor) return { ...payment, guestId };
  // The plan has reached an account. Another report would take it away from there.
  if (reportedFor !== guestId && isAccepted) return undefined;
  // If the answer to the guest's report was lost, the ID of their plan is unknown.
  return { ...payment, guestId, guestsPlan: guestsPlan ?? (toldAt ? '' : undefined), ...NOT_REPORTED_YET };
}

/** Clears what was reported for the previous account. */
const NOT_REPORTED_YET = { toldAt: undefined, isAccepted: undefined, termBefore: undefined };

/**
 * Returns all purchases that may have been paid, the latest first. Skips corrupt ones: they can't be reported, and must
 * not hold up other purchases. Rejects if storage can't be read.
 */
export async function keptPaymentsOf(buyer: string): Promise<Payment[]> {
  const places = await storage.keys();
  const own = [userKey(buyer), GUEST_KEY].flatMap((owner) =>
    places.filter((place) => ownerKeyOf(place) === owner),
  );
  const kept = (await storage.getMany(own))
    .flatMap(([, text]) => restorePayment(buyer, text) ?? [])
    .sort((one, other) => (other.openAt ?? 0) - (one.openAt ?? 0));
  // The App Store has ended the earlier ones.
  const latestOfGuest = kept.find(({ isGuests, receipt }) => isGuests && receipt);
  return kept.filter((payment) => payment.guestsPlan === undefined || payment === latestOfGuest);
}

/** If storage fails, the payment can still be settled in this run. */
export const keepPayment = (payment: Payment): Promise<void> =>
  storage.set(storageKeyOf(payment), JSON.stringify(payment)).catch(logIfBug);

export const forgetPayment = (payment: Payment): Promise<void> =>
  storage.remove(storageKeyOf(payment)).catch(logIfBug);

/** The guest has the plan. Keeps the payment for the account that they sign in to. */
export const keepForAccount = (payment: Payment, plans: UserSubscription[]): Promise<void> => {
  const guestsPlan = findPaidPlan(payment, plans)?.subscription_id ?? '';
  return keepPayment({ ...payment, guestId: payment.clientId, guestsPlan });
};

/** Leaves the plan with the guest. The account goes on without it, as long as its own plan stays the same. */
export const leaveWithGuest = (payment: Payment, declinedBy: string, isRefused = false): Promise<void> =>
  keepPayment({ ...payment, ...NOT_REPORTED_YET, declinedBy, isRefused });

/** Whether the account goes on without this plan, which was bought as a guest. */
export const isLeftWithGuest = async (clientId: string, planCode?: string): Promise<boolean> =>
  (await keptPaymentsOf(clientId)).some((payment) => payment.planCode === planCode && !!payment.declinedBy);

async function paidByGuests(): Promise<{ place: string; kept: PaymentRecord }[]> {
  const places = (await storage.keys()).filter((place) => ownerKeyOf(place) === GUEST_KEY);
  const notes = await storage.getMany(places);
  return notes
    .map(([place, text]) => ({ place, kept: parsePayment(text) }))
    .filter(({ kept }) => !!kept.receipt);
}

/** The guest account that bought a plan on this phone. Undefined if that plan has an owner, or the user declined it. */
export async function findBuyingGuestId(): Promise<string | undefined> {
  const paid = await paidByGuests().catch(fallbackTo([]));
  const { kept } = paid.find(({ kept: { declinedBy, isRefused } }) => !declinedBy || isRefused) ?? {};
  return kept?.guestId ?? kept?.clientId;
}

/** Forgets the earlier plans of guests, because each purchase in the App Store ends the previous one. */
export async function forgetReplacedGuestPlans(payment: Payment): Promise<void> {
  const { openAt = 0 } = payment;
  for (const { place, kept } of await paidByGuests()) {
    const isDecided = kept.guestsPlan !== undefined || kept.declinedBy !== undefined;
    if (place !== storageKeyOf(payment) && isDecided && (kept.openAt ?? 0) < openAt)
      await storage.remove(place);
  }
}
