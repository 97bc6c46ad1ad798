import type { UserSubscription } from '@/constants/records';
import { isFreePack } from '../plans/isFreePack';
import { isLive } from '../plans/isLive';
import { isAppStorePayment, type Payment } from './purchaseState';

/**
 * The result of the payment sheet. `unknown` if it closed without a clear result, or together with the app: the user
 * may have paid all the same.
 */
export type SheetStatus = 'paid' | 'cancelled' | 'failed' | 'waiting' | 'unknown';

/**
 * The server's answer to the receipt. Undefined without a receipt or a clear answer. `doubted` is a refusal that may be
 * premature.
 */
export type ReportAnswer = 'accepted' | 'refused' | 'doubted' | undefined;

export type PurchaseEnd =
  /** The user has the plan. */
  | 'bought'
  /** The user had the plan, but it has ended or been replaced since. */
  | 'past'
  /** The user has paid, but the server doesn't accept it or has no plan for it. Support has to look into this. */
  | 'refused'
  | 'notPaid'
  /** The purchase awaits approval, for example by a parent. The store reports when it's granted. */
  | 'waiting'
  /** Not known yet. */
  | 'open';

/** Within this time, banks report a payment to the gateway or pay it back. */
const BANK_TIMEOUT = 15 * 60_000;
export const canBankStillConfirm = ({ openAt = 0 }: Payment, now = Date.now()): boolean =>
  now - openAt <= BANK_TIMEOUT;
/** If the server has no plan for a receipt by then, it won't get one. Waiting longer would block other purchases. */
const SERVER_TIMEOUT = 24 * 60 * 60_000;

/** Distinguishes purchases of the same plan: users who renew it have it twice. */
const termOf = ({ subscription_id, expiry }: UserSubscription) => `${subscription_id} ${expiry}`;

/** The terms of the plans that the user already has, for `termBefore`. */
export const termsOf = (plans: UserSubscription[]): string => plans.map(termOf).join('\n');

/** Also compares names, because servers may sell a plan under one code and run it under another. */
export const matchesPlanOf =
  ({ planCode, planName }: Pick<Payment, 'planCode' | 'planName'>) =>
  ({ plan_code, name }: UserSubscription): boolean =>
    plan_code === planCode || name === planName;

/** Returns the plan that a payment has brought, if any. */
export function findPaidPlan(
  payment: Payment,
  plans: UserSubscription[],
  now = Date.now(),
): UserSubscription | undefined {
  const { planCode, termBefore = '', isAccepted, givesUp, alsoEnds = {} } = payment;
  const known = termBefore.split('\n');
  const isGood = (plan: UserSubscription) => isLive(plan, now);
  const added = plans.filter((plan) => !known.includes(termOf(plan)));
  const lengthened = plans.find(
    (plan) => isAccepted && plan.plan_code === planCode && isGood(plan) && !plan.isOverdue,
  );
  const named = added.filter(matchesPlanOf(payment));
  // Once the server has accepted the payment, its plan may have any name. The old plan may have been renewed since.
  const isOld = (plan: UserSubscription) => plan.plan_code === givesUp || termOf(plan) === termOf(alsoEnds);
  const other = added.find((plan) => isAccepted && isGood(plan) && !isFreePack(plan) && !isOld(plan));
  return lengthened ?? named.find(isGood) ?? named[0] ?? other;
}

/** Whether the user has got any plan since they paid. A renewal of the old one doesn't count. */
export function hasPlanSince(payment: Payment, plans: UserSubscription[]): boolean {
  const known = payment.termBefore?.split('\n') ?? [];
  const added = plans.filter((plan) => !known.includes(termOf(plan)));
  return !!findPaidPlan({ ...payment, isAccepted: true }, added);
}

type Facts = {
  payment: Payment;
  sheet: SheetStatus;
  report?: ReportAnswer;
  /** The buyer's plans after the payment. Undefined if the server couldn't be asked. */
  plans?: UserSubscription[];
  now: number;
};

/**
 * Decides the outcome of a purchase, and nothing else does. It's over when the server says so, or when the payment
 * sheet has reported that the user didn't pay.
 */
export function endOf({ payment, sheet, report, plans, now }: Facts): PurchaseEnd {
  const { receipt, toldAt = now } = payment;
  const isAccepted = payment.isAccepted || report === 'accepted';
  const plan = findPaidPlan({ ...payment, isAccepted }, plans ?? [], now);
  if (plan) return isLive(plan, now) ? 'bought' : 'past';
  if (receipt) {
    // A payment that was accepted once may be refused the second time. Only its plan is missing.
    const isRefused = report === 'refused' || (report === 'doubted' && now - toldAt > BANK_TIMEOUT);
    const isHopeless = (isRefused && !isAccepted) || now - toldAt > SERVER_TIMEOUT;
    return plans && isHopeless ? 'refused' : 'open';
  }
  if (sheet === 'waiting') return 'waiting';
  if (sheet !== 'unknown') return 'notPaid';
  // The App Store takes the money itself, so no bank can report a payment later.
  return !canBankStillConfirm(payment, now) && (plans || isAppStorePayment(payment)) ? 'notPaid' : 'open';
}
