import { paymentRecord, type PaymentRecord, type UserSubscription } from '@/constants/records';
import { storage } from '@/platform/storage';
import type { Payment, PlanWish } from './purchaseState';

// A purchase is on the device from before its sheet opens until the server has the last word. Everybody has places of
// their own, so that nobody's payment is reported for somebody else. Those of a guest go to whoever signs in on this
// phone next, and stay here until that account has the plan. The App Store can take the money days later, when another
// plan has been bought. So there each plan has a place.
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
  const payment = { ...kept, id, planCode, planName, clientId, reportTo };
  if (!isGuests) return payment;
  const guestId = kept.guestId ?? kept.clientId;
  if (guestId === clientId && kept.guestsPlan !== undefined) return undefined;
  if (kept.clientId === clientId) return { ...payment, guestId };
  // It is the plan of somebody's own account by now. Another report would take it away from there.
  if (kept.clientId !== guestId && kept.isAccepted) return undefined;
  // The answer to the guest's report can have been lost, and then nobody knows what their plan is called.
  return { ...payment, guestId, guestsPlan: kept.guestsPlan ?? (kept.toldAt ? '' : undefined), ...UNTOLD };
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
  const payments = (await storage.getMany(own)).map(([place, text]) => ({
    place,
    payment: paymentOf(buyer, text),
  }));
  for (const { place, payment } of payments) if (payment) await bringToPlace(payment, place);
  const kept = payments
    .flatMap(({ payment }) => payment ?? [])
    .sort((one, other) => (other.openAt ?? 0) - (one.openAt ?? 0));
  // The App Store has ended those before it.
  const latestOfGuest = kept.find(({ isGuests, receipt }) => isGuests && receipt);
  return kept.filter((payment) => payment.guestsPlan === undefined || payment === latestOfGuest);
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

/** The guest has the plan, and it waits here for an account of their own. */
export const keepForAccount = (payment: Payment, plans: UserSubscription[]): Promise<void> => {
  const plan = plans.find(({ plan_code }) => plan_code === payment.planCode);
  return keepPayment({ ...payment, guestId: payment.clientId, guestsPlan: plan?.subscription_id ?? '' });
};

/** The account that this payment has been taken along to goes on without it, as long as it has the same plan. */
export const leaveWithGuest = (payment: Payment, declinedBy: string, isRefused = false): Promise<void> =>
  keepPayment({ ...payment, ...UNTOLD, declinedBy, isRefused });

export const isLeftWithGuest = async ({ clientId, planCode }: PlanWish): Promise<boolean> =>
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
  const paid = await paidByGuests().catch(() => []);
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
