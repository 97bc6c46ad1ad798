import { isFreePack } from '@/account/plans/isFreePack';
import type { UserSubscription } from '@/constants/records';
import { getDaysUntil } from '@/utils/dates';

/**
 * Returns the chip beside the logo on Home: the days left on a free pack, the plan's name, or an offer. On the last day
 * of a free pack, no full day is left, so the chip already shows the offer.
 */
export function getPlanChip(plan: UserSubscription | undefined, now: number) {
  const isFree = isFreePack(plan);
  const daysLeft = getDaysUntil(plan?.expiry, now);
  if (isFree && daysLeft > 0) return { kind: 'freePack', daysLeft } as const;
  if (!plan?.name || isFree) return { kind: 'offer' } as const;
  return { kind: 'plan', name: plan.name, code: plan.plan_code ?? '' } as const;
}
