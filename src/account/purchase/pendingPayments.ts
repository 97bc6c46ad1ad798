import { paymentRecord, type PaymentRecord, type UserSubscription } from '@/constants/records';
import { storage } from '@/platform/storage';
import { logIfBug, fallbackTo } from '@/utils/caughtErrors';
import { findPaidPlan } from './purchaseOutcome';
import { isAppStorePayment, type Payment } from './purchaseState';

// A pending payment is a purchase that may still activate a plan. The app saves it before the payment sheet opens, and
// usually deletes it once the outcome is final.
//
// - Each user has their own storage keys, so that the app never reports a payment for the wrong account.
// - A guest's payment stays even after they have got the plan, so that the plan can move to the account that they sign
//   in to.
// - App Store payments have one key per plan. The store may charge the user days later, when they have already bought
//   another plan.
const GUEST_KEY = 'unreportedPayment_guest';
const getUserKey = (clientId: string) => `unreportedPayment_${clientId}`;
/** Returns the part of a storage key that identifies the buyer, without any plan code. */
const getOwnerKey = (key: string) => key.split(' ')[0];

function getStorageKey(payment: Payment): string {
  const ownerKey = payment.isGuests ? GUEST_KEY : getUserKey(payment.clientId);
  return isAppStorePayment(payment) ? `${ownerKey} ${payment.planCode}` : ownerKey;
}

/** Parses a saved payment. Returns {} if there is none, or if it's corrupt. */
export function parsePayment(text: string | null): PaymentRecord {
  try {
    return paymentRecord(JSON.parse(text ?? 'null')) ?? {};
  } catch (error) {
    logIfBug(error);
    return {};
  }
}

function restorePayment(buyerId: string, text: string | null): Payment | undefined {
  const savedPayment = parsePayment(text);
  const { id, planCode, planName = 'your plan', reportTo, isGuests, openAt, receipt } = savedPayment;
  // The app only switches to a guest's account once they have paid. Until then, `buyerId` may be empty.
  const clientId = buyerId || (isGuests && !receipt ? savedPayment.clientId : undefined);
  if (!id || !planCode || !reportTo || !clientId || !(receipt || openAt)) return undefined;
  const payment = { ...savedPayment, id, planCode, planName, clientId, reportTo };
  if (isGuests) return assignGuestPayment(payment, savedPayment.clientId);
  return savedPayment.clientId === clientId ? payment : undefined;
}

/**
 * Prepares a guest's payment to be reported for `payment.clientId`, the current account. Returns undefined if the
 * app shouldn't report it for that account. The app tries one account at a time: first the guest's, then that of each
 * user who signs in, until one of them has the plan. `lastClientId` is the last one that it tried.
 */
function assignGuestPayment(payment: Payment, lastClientId?: string): Payment | undefined {
  const { clientId, guestId = lastClientId, guestsPlan, toldAt, isAccepted } = payment;
  // The guest already has the plan. The payment stays on the device until they sign in.
  if (clientId === guestId && guestsPlan !== undefined) return undefined;
  if (clientId === lastClientId) return { ...payment, guestId };
  // The server has accepted the payment for another user. Another report would take the plan away from them.
  if (lastClientId !== guestId && isAccepted) return undefined;
  // If the response to the guest's report was lost, the ID of their plan is unknown.
  return { ...payment, guestId, guestsPlan: guestsPlan ?? (toldAt ? '' : undefined), ...NOT_REPORTED };
}

/** Clears the state of the report for the previous account. */
const NOT_REPORTED = { toldAt: undefined, isAccepted: undefined, termBefore: undefined };

/**
 * Returns the buyer's pending payments, the latest first. Skips corrupt ones: the app can't report them, and they must
 * not block other purchases. Rejects if storage can't be read.
 */
export async function getPendingPayments(buyerId: string): Promise<Payment[]> {
  const keys = await storage.keys();
  const paymentKeys = [getUserKey(buyerId), GUEST_KEY].flatMap((ownerKey) =>
    keys.filter((key) => getOwnerKey(key) === ownerKey),
  );
  const payments = (await storage.getMany(paymentKeys))
    .flatMap(([, text]) => restorePayment(buyerId, text) ?? [])
    .sort((a, b) => (b.openAt ?? 0) - (a.openAt ?? 0));
  // Each purchase in the App Store ends the previous plan, so only the latest plan can still move to an account.
  const latestGuestPayment = payments.find(({ isGuests, receipt }) => isGuests && receipt);
  return payments.filter((payment) => payment.guestsPlan === undefined || payment === latestGuestPayment);
}

/** Ignores storage errors, because the app can still settle the payment until it closes. */
export const savePendingPayment = (payment: Payment): Promise<void> =>
  storage.set(getStorageKey(payment), JSON.stringify(payment)).catch(logIfBug);

export const forgetPendingPayment = (payment: Payment): Promise<void> =>
  storage.remove(getStorageKey(payment)).catch(logIfBug);

/** Keeps the payment of a guest who has got the plan, so that the plan can move to the account they sign in to. */
export const saveForNextAccount = (payment: Payment, plans: UserSubscription[]): Promise<void> => {
  const guestsPlan = findPaidPlan(payment, plans)?.subscription_id ?? '';
  return savePendingPayment({ ...payment, guestId: payment.clientId, guestsPlan });
};

/** Leaves the plan on the guest account, because the user keeps their own plan or the server has refused the move. */
export const keepPlanOnGuestAccount = (
  payment: Payment,
  changes: Required<Pick<Payment, 'declinedBy' | 'isRefused'>>,
): Promise<void> => savePendingPayment({ ...payment, ...NOT_REPORTED, ...changes });

/** Whether the user bought this plan as a guest, and it wasn't added to their account. */
export const checkIfPlanStayedOnGuestAccount = async (
  clientId: string,
  planCode?: string,
): Promise<boolean> =>
  (await getPendingPayments(clientId)).some(
    (payment) => payment.planCode === planCode && !!payment.declinedBy,
  );

async function readGuestPayments(): Promise<{ key: string; savedPayment: PaymentRecord }[]> {
  const keys = (await storage.keys()).filter((key) => getOwnerKey(key) === GUEST_KEY);
  return (await storage.getMany(keys))
    .map(([key, text]) => ({ key, savedPayment: parsePayment(text) }))
    .filter(({ savedPayment }) => !!savedPayment.receipt);
}

/**
 * The ID of the guest account that bought a plan on this phone, if any. Undefined if the plan has moved to a user's
 * account, or if the user has kept their own plan instead.
 */
export async function findGuestBuyerId(): Promise<string | undefined> {
  const payment = (await readGuestPayments().catch(fallbackTo([])))
    .map(({ savedPayment }) => savedPayment)
    .find(({ declinedBy, isRefused }) => !declinedBy || isRefused);
  return payment?.guestId ?? payment?.clientId;
}

/**
 * Forgets what guests bought before this payment, because each purchase in the App Store ends the previous plan. Keeps
 * payments whose outcome is still undecided.
 */
export async function forgetReplacedGuestPayments(payment: Payment): Promise<void> {
  const { openAt = 0 } = payment;
  for (const { key, savedPayment } of await readGuestPayments()) {
    const isDecided = savedPayment.guestsPlan !== undefined || savedPayment.declinedBy !== undefined;
    if (key !== getStorageKey(payment) && isDecided && (savedPayment.openAt ?? 0) < openAt)
      await storage.remove(key);
  }
}
