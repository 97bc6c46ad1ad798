import { readDate } from '@/constants/readDate';
import type { UserSubscription } from '@/constants/records';
import { DAY, isAhead } from '@/utils/dates';
import { isFreePack } from './isFreePack';

/**
 * Whether a plan still opens something. One that renews ends when the server says so, and not by its date: the renewal
 * can be booked late, and the phone's clock be wrong.
 */
export function isLive(plan?: UserSubscription, now = Date.now()): boolean {
  if (!plan || plan.status === 'cancelled') return false;
  return plan.status !== 'non_renewing' || !plan.expiry || isAhead(plan.expiry, now);
}

/** Whether somebody pays for the plan again when its term is over. */
export const isRenewed = (plan?: UserSubscription): boolean =>
  isLive(plan) && plan?.status !== 'non_renewing' && !isFreePack(plan);

/** A renewal is booked by then. */
const LONGEST_RENEWAL = 3 * DAY;

/** Whether the renewal has failed. Take the server's time: with that of the phone, somebody could pay twice. */
export const hasFailedToRenew = (plan: UserSubscription, serverTime: number): boolean =>
  isRenewed(plan) && Number(readDate(plan.expiry)) + LONGEST_RENEWAL < serverTime;
