import type { SubscriptionPlan } from '@/constants/records';
import { priceOf } from './watching';

/** The plans on sale that carry a service, and the cheapest of them. */
export type PlanOffer = { plans: SubscriptionPlan[]; cheapest: SubscriptionPlan | null };

const lowerCase = (name?: string) => name?.toLowerCase();

/** Of two equally cheap plans the later one counts as the cheapest. */
export function planOffer(service: string | undefined, catalogue: readonly SubscriptionPlan[]): PlanOffer {
  const plans = service
    ? catalogue.filter(
        ({ free_plan, providers }) =>
          !free_plan && providers?.some(({ name }) => lowerCase(name) === lowerCase(service)),
      )
    : [];
  const cheapest = plans.reduce<SubscriptionPlan | null>(
    (best, plan) => (best && priceOf(best) < priceOf(plan) ? best : plan),
    null,
  );
  return { plans, cheapest };
}
