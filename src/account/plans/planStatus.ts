import { parseDate } from '@/constants/parseDate';
import type { UserSubscription } from '@/constants/records';
import { DAY, isInFuture } from '@/utils/dates';
import { isFreePack } from './isFreePack';

/**
 * Whether the plan is active. A plan that renews stays active past its expiry date until the server says that it has
 * ended, because the server may record the renewal late, and the phone's clock may be wrong.
 */
export function isActivePlan(plan?: UserSubscription, now = Date.now()): boolean {
  if (!plan || plan.status === 'cancelled') return false;
  return plan.status !== 'non_renewing' || !plan.expiry || isInFuture(plan.expiry, now);
}

/** Whether the user pays again when the plan's term ends. */
export const isAutoRenewing = (plan?: UserSubscription): boolean =>
  isActivePlan(plan) && plan?.status !== 'non_renewing' && !isFreePack(plan);

/** Servers record a renewal within this time after the expiry date. */
const RENEWAL_GRACE_PERIOD = 3 * DAY;

/**
 * Whether the plan should have been renewed by now, but wasn't. Pass the server's time, because if the phone's clock is
 * wrong, the app might sell users a plan that they still have.
 */
export const isRenewalOverdue = (plan: UserSubscription, serverTime: number): boolean =>
  isAutoRenewing(plan) && Number(parseDate(plan.expiry)) + RENEWAL_GRACE_PERIOD < serverTime;
