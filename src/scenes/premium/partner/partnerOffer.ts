import { carries, plansWith, serviceIn } from '@/account/plans/watching';
import type { ProviderRecord, SubscriptionPlan } from '@/constants/records';

/** Links name the service by the fifth part of their address, "https://site/subscriptions/zee5/". */
const SERVICE_IN_LINK = 4;

/** As its link names it, if plans know it by that name. */
function wantedService(catalogue: readonly SubscriptionPlan[], { name = '' }: ProviderRecord, link = '') {
  const linked = { name: link.split('/')[SERVICE_IN_LINK] };
  return catalogue.some((plan) => carries(plan, linked)) ? linked : { name };
}

export type PartnerOffer = {
  /** The cheapest plan that includes the service. */
  plan: SubscriptionPlan;
  /** Every paid plan that does, beginning with it. */
  uniquePlans: SubscriptionPlan[];
};

/** What our plans offer of a service, and how they name it. Nothing when no paid plan includes it. */
export function partnerOffer(
  catalogue: readonly SubscriptionPlan[],
  partner: ProviderRecord,
  link?: string,
): (PartnerOffer & { service?: ProviderRecord }) | undefined {
  const wanted = wantedService(catalogue, partner, link);
  const uniquePlans = plansWith(wanted, catalogue);
  const [plan] = uniquePlans;
  return plan && { service: serviceIn(plan, wanted), plan, uniquePlans };
}
