import type { UserSubscription } from '@/constants/records';
import { isFreePack } from '../plans/isFreePack';
import { isLive } from '../plans/isLive';
import { isOfStore, type Payment } from './purchaseState';

/**
 * What the sheet has said in which somebody was to pay. `unknown` when it has closed without a clear word, or with the
 * app: money can have gone all the same.
 */
export type SheetWord = 'paid' | 'cancelled' | 'failed' | 'waiting' | 'unknown';

/**
 * What the server has said to the receipt; nothing when there is none, or when it could not be asked. `doubted` is a refusal
 * that can come too early.
 */
export type ReportAnswer = 'accepted' | 'refused' | 'doubted' | undefined;

export type PurchaseEnd =
  /** The plan is there. */
  | 'bought'
  /** The plan was there, and has ended or been replaced since. */
  | 'past'
  /** Money was paid, and the server does not take it, or has no plan for it. People have to look at that. */
  | 'refused'
  | 'notPaid'
  /** Somebody else has to allow it, and the store tells when they have. */
  | 'waiting'
  /** Nobody can say yet. */
  | 'open';

/** Banks tell the gateway of a payment by then, or pay it back. */
const LONGEST_NEWS_FROM_BANK = 15 * 60_000;
export const canBankTell = ({ openAt = 0 }: Payment, now = Date.now()): boolean =>
  now - openAt <= LONGEST_NEWS_FROM_BANK;
/** A server that has still no plan for a receipt will not have one tomorrow, and nobody could buy another plan. */
const LONGEST_NEWS_FROM_SERVER = 24 * 60 * 60_000;

/** Tells one purchase of a plan from the next: whoever renews it has it twice. */
const termOf = ({ subscription_id, expiry }: UserSubscription) => `${subscription_id} ${expiry}`;

/** The terms in which somebody has plans already, for `termBefore`. */
export const termsOf = (plans: UserSubscription[]): string => plans.map(termOf).join('\n');

/** Servers can sell a plan under one code, and let it run under another. */
export const isCalledLike =
  ({ planCode, planName }: Pick<Payment, 'planCode' | 'planName'>) =>
  ({ plan_code, name }: UserSubscription): boolean =>
    plan_code === planCode || name === planName;

/** The plan that a payment has brought; nothing while there is none. */
export function planFrom(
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
  const named = added.filter(isCalledLike(payment));
  // The server has taken the payment, and can have named its plan as it likes. The old one can have been renewed since.
  const isOld = (plan: UserSubscription) => plan.plan_code === givesUp || termOf(plan) === termOf(alsoEnds);
  const other = added.find((plan) => isAccepted && isGood(plan) && !isFreePack(plan) && !isOld(plan));
  return lengthened ?? named.find(isGood) ?? named[0] ?? other;
}

/** Whether somebody has got any plan since they paid. A renewal of the old one is none. */
export function hasPlanSince(payment: Payment, plans: UserSubscription[]): boolean {
  const known = payment.termBefore?.split('\n') ?? [];
  const added = plans.filter((plan) => !known.includes(termOf(plan)));
  return !!planFrom({ ...payment, isAccepted: true }, added);
}

type Facts = {
  payment: Payment;
  sheet: SheetWord;
  report?: ReportAnswer;
  /** The buyer's plans as the server has named them since; nothing when it could not be asked. */
  plans?: UserSubscription[];
  now: number;
};

/**
 * What has become of a purchase. Nothing else decides that: it is over when the server says so, or when the sheet has
 * said that nobody paid.
 */
export function endOf({ payment, sheet, report, plans, now }: Facts): PurchaseEnd {
  const { receipt, toldAt = now } = payment;
  const isAccepted = payment.isAccepted || report === 'accepted';
  const plan = planFrom({ ...payment, isAccepted }, plans ?? [], now);
  if (plan) return isLive(plan, now) ? 'bought' : 'past';
  if (receipt) {
    // What has been accepted once may be refused the second time. Only its plan is still to come.
    const isRefused = report === 'refused' || (report === 'doubted' && now - toldAt > LONGEST_NEWS_FROM_BANK);
    const isHopeless = (isRefused && !isAccepted) || now - toldAt > LONGEST_NEWS_FROM_SERVER;
    return plans && isHopeless ? 'refused' : 'open';
  }
  if (sheet === 'waiting') return 'waiting';
  if (sheet !== 'unknown') return 'notPaid';
  // The App Store itself takes the money, and no bank can bring later news.
  return !canBankTell(payment, now) && (plans || isOfStore(payment)) ? 'notPaid' : 'open';
}
