import type { UserSubscription } from '@/constants/records';
import { DAY, MINUTE } from '@/utils/dates';
import { isFreePack } from '../plans/isFreePack';
import { isActivePlan } from '../plans/planStatus';
import { isAppStorePayment, type Payment } from './purchaseState';

/**
 * The result of the payment sheet. `unknown` means that the user may have paid: the sheet gave no clear result, or the
 * app quit while it was open.
 */
export type PaymentSheetStatus = 'paid' | 'cancelled' | 'failed' | 'awaitingApproval' | 'unknown';

/**
 * How the server responded to the receipt. Undefined if there is no receipt, or no clear response. `uncertain` is a
 * refusal that may only mean that the gateway hasn't captured the money yet.
 */
export type ReportResult = 'accepted' | 'refused' | 'uncertain' | undefined;

export type PurchaseOutcome =
  | 'bought'
  /** The payment activated a plan, but it has ended or been replaced since. */
  | 'planEnded'
  /** The user has paid, but the server refuses the payment or has no plan for it. Support has to look into this. */
  | 'lost'
  | 'notPaid'
  /** The purchase awaits approval, for example by a parent. The store reports when it's granted. */
  | 'awaitingApproval'
  | 'undecided';

/** Within this time, banks report a payment to the gateway or refund it. */
const BANK_TIMEOUT = 15 * MINUTE;
export const canBankStillConfirm = ({ openAt = 0 }: Payment, now = Date.now()): boolean =>
  now - openAt <= BANK_TIMEOUT;

/** If a receipt activates no plan within this time, it never will. Waiting longer would block other purchases. */
const RECEIPT_TIMEOUT = DAY;

/** Identifies one term of a plan. A renewal starts a new term. */
const getTermKey = ({ subscription_id, expiry }: UserSubscription) => `${subscription_id} ${expiry}`;

/** Lists the terms of the plans that the user already has, to save them as a payment's `termBefore`. */
export const getTermKeys = (plans: UserSubscription[]): string => plans.map(getTermKey).join('\n');

/** Returns the plans that aren't listed in the payment's `termBefore`: new ones, and those renewed since. */
function findNewPlans({ termBefore = '' }: Payment, plans: UserSubscription[]): UserSubscription[] {
  const previousTerms = termBefore.split('\n');
  return plans.filter((plan) => !previousTerms.includes(getTermKey(plan)));
}

/** Compares codes and names, because servers may sell a plan under one code and activate it under another. */
export const matchesPlanOf =
  ({ planCode, planName }: Pick<Payment, 'planCode' | 'planName'>) =>
  ({ plan_code, name }: UserSubscription): boolean =>
    plan_code === planCode || name === planName;

/** The plan that a payment activated, if any. */
export function findPaidPlan(
  payment: Payment,
  plans: UserSubscription[],
  now = Date.now(),
): UserSubscription | undefined {
  const { planCode, isAccepted, givesUp, alsoEnds = {} } = payment;
  const isActive = (plan: UserSubscription) => isActivePlan(plan, now);
  const newPlans = findNewPlans(payment, plans);
  // Once the server has accepted a renewal, the plan counts as bought, even if its expiry date hasn't changed yet.
  const renewedPlan = plans.find(
    (plan) => isAccepted && plan.plan_code === planCode && isActive(plan) && !plan.isOverdue,
  );
  const matchingPlans = newPlans.filter(matchesPlanOf(payment));
  // Once the server has accepted the payment, any other new plan may be the paid one, unless it's a renewal of a plan
  // that the payment replaces.
  const isReplaced = (plan: UserSubscription) =>
    plan.plan_code === givesUp || getTermKey(plan) === getTermKey(alsoEnds);
  const otherPlan = newPlans.find(
    (plan) => isAccepted && isActive(plan) && !isFreePack(plan) && !isReplaced(plan),
  );
  return renewedPlan ?? matchingPlans.find(isActive) ?? matchingPlans[0] ?? otherPlan;
}

/** Whether the user has got a new plan since paying. Free packs and renewals of the replaced plan don't count. */
export function hasNewPlanSince(payment: Payment, plans: UserSubscription[]): boolean {
  // Leave out the old plans, because `findPaidPlan` would mistake one with the same code for a renewal.
  return !!findPaidPlan({ ...payment, isAccepted: true }, findNewPlans(payment, plans));
}

type PurchaseFacts = {
  payment: Payment;
  sheetStatus: PaymentSheetStatus;
  reportResult?: ReportResult;
  /** The buyer's plans after the payment. Undefined if they couldn't be loaded. */
  plans?: UserSubscription[];
  now: number;
};

export function decideOutcome({
  payment,
  sheetStatus,
  reportResult,
  plans,
  now,
}: PurchaseFacts): PurchaseOutcome {
  const { receipt, toldAt = now } = payment;
  const isAccepted = payment.isAccepted || reportResult === 'accepted';
  const plan = findPaidPlan({ ...payment, isAccepted }, plans ?? [], now);
  if (plan) return isActivePlan(plan, now) ? 'bought' : 'planEnded';
  if (receipt) {
    // Once the server has accepted a payment, ignore later refusals, because the plan may still arrive.
    const isRefused =
      reportResult === 'refused' || (reportResult === 'uncertain' && now - toldAt > BANK_TIMEOUT);
    const isLost = (isRefused && !isAccepted) || now - toldAt > RECEIPT_TIMEOUT;
    return plans && isLost ? 'lost' : 'undecided';
  }
  if (sheetStatus === 'awaitingApproval') return 'awaitingApproval';
  if (sheetStatus !== 'unknown') return 'notPaid';
  // The App Store takes the money itself, so no bank can report a payment later.
  return !canBankStillConfirm(payment, now) && (plans || isAppStorePayment(payment))
    ? 'notPaid'
    : 'undecided';
}
