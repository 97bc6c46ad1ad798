import type { UserSubscription } from '@/constants/records';
import { isAhead } from '@/utils/dates';

/**
 * Whether a plan still opens something. One that renews ends when the server says so, and not by its date: the renewal
 * can be booked late, and the phone's clock be wrong.
 */
export function isLive(plan?: UserSubscription, now = Date.now()): boolean {
  if (!plan || plan.status === 'cancelled') return false;
  return plan.status !== 'non_renewing' || !plan.expiry || isAhead(plan.expiry, now);
}
