import type { UserSubscription } from '@/constants/records';
import { wholeDaysUntil } from '@/utils/dates';

type PlanFacts = { plan?: UserSubscription; isPremiumUser: boolean; isExpired: boolean };

/** What stands beside the logo on Home: the days left of a free trial, the plan, or an offer. */
export function planChip({ plan, isPremiumUser, isExpired }: PlanFacts, now: number) {
  const isFree = plan?.price === 0;
  const daysLeft = wholeDaysUntil(plan?.expiry, now);
  if (isFree && daysLeft > 0) return { kind: 'trial', daysLeft } as const;
  if (!plan?.name || isExpired || !isPremiumUser || isFree) return { kind: 'offer' } as const;
  return { kind: 'plan', name: plan.name, code: plan.plan_code ?? '' } as const;
}
