import { parseDate } from '@/constants/parseDate';
import type { UserSubscription } from '@/constants/records';
import { DAY, isInFuture } from '@/utils/dates';
import { isFreePack } from './isFreePack';

/**
 * Returns whether the plan is active. A plan that renews ends when the server says so, not by its date: the renewal may
 * be booked late, and the phone's clock may be wrong.
 */
export function isLive(plan?: UserSubscription, now = Date.now()): boolean {
  if (!plan || plan.status === 'cancelled') return false;
  return plan.status !== 'non_renewing' || !plan.expiry || isInFuture(plan.expiry, now);
}

/** Whether the user pays again when the plan's term ends. */
export const isAutoRenewing = (plan?: UserSubscription): boolean =>
  isLive(plan) && plan?.status !== 'non_renewing' && !isFreePack(plan);

/** Renewals are booked within this time. */
const RENEWAL_GRACE_PERIOD = 3 * DAY;

/** Whether the renewal has failed. Pass the server's time: with a wrong phone clock, the user might pay twice. */
export const hasFailedToRenew = (plan: UserSubscription, serverTime: number): boolean =>
  isAutoRenewing(plan) && Number(parseDate(plan.expiry)) + RENEWAL_GRACE_PERIOD < serverTime;
