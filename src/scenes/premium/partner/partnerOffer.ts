import type { ProviderRecord, SubscriptionPlan } from '@/constants/records';
import { isPartnerService } from '@/utils/titleOffers';

/** Links name the service by the fifth part of their address, "https://site/subscriptions/zee5/". */
const SERVICE_IN_LINK = 4;

function partnerName({ name = '' }: ProviderRecord, link = ''): string {
  const part = link.split('/')[SERVICE_IN_LINK] ?? '';
  // Written exactly as we know it, or it is no name.
  return (isPartnerService(part) && part === part.toLowerCase() ? part : name).toLowerCase();
}

const priceOf = ({ plan_discount }: SubscriptionPlan) => plan_discount?.price_after_discount;

/** Of equally cheap plans the last one. A plan without a price is taken only where none has one. */
export const lastCheapest = (plans: readonly SubscriptionPlan[]): SubscriptionPlan | undefined =>
  plans.reduce<SubscriptionPlan | undefined>(
    (cheapest, plan) =>
      cheapest && (priceOf(cheapest) ?? Infinity) < (priceOf(plan) ?? Infinity) ? cheapest : plan,
    undefined,
  );

export type PartnerOffer = {
  /** The cheapest plan that includes the service. */
  plan: SubscriptionPlan;
  /** Every paid plan that does. */
  uniquePlans: SubscriptionPlan[];
};

/** What our plans offer of a service. Nothing when no paid plan includes it. */
export function partnerOffer(
  catalogue: readonly SubscriptionPlan[],
  partner: ProviderRecord,
  link?: string,
): PartnerOffer | undefined {
  const wanted = partnerName(partner, link);
  const uniquePlans = catalogue.filter(
    ({ free_plan, providers }) =>
      !free_plan && wanted && providers?.some(({ name }) => name?.toLowerCase() === wanted),
  );
  const plan = lastCheapest(uniquePlans);
  return plan && { plan, uniquePlans };
}
