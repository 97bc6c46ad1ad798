import { includesService, findPlansToBuyForService, findServiceInPlan } from '@/account/plans/planCoverage';
import type { ProviderRecord, SubscriptionPlan } from '@/constants/records';

/** The index of the service in a link such as "https://site/subscriptions/zee5/", split by slashes. */
const SERVICE_INDEX_IN_LINK = 4;

/** Returns the service that the link names, if any plan includes it. Otherwise, returns the one from the record. */
function identifyService(plansOnSale: readonly SubscriptionPlan[], { name = '' }: ProviderRecord, link = '') {
  const linkedService = { name: link.split('/')[SERVICE_INDEX_IN_LINK] };
  return plansOnSale.some((plan) => includesService(plan, linkedService)) ? linkedService : { name };
}

export type PartnerOffer = {
  /** The cheapest paid plan that includes the service. */
  plan: SubscriptionPlan;
  /** All paid plans that include it, cheapest first. */
  uniquePlans: SubscriptionPlan[];
};

/** Returns the paid plans that include a service, if any. `service` is the service's record in the cheapest plan. */
export function getPartnerOffer(
  plansOnSale: readonly SubscriptionPlan[],
  record: ProviderRecord,
  link?: string,
): (PartnerOffer & { service?: ProviderRecord }) | undefined {
  const service = identifyService(plansOnSale, record, link);
  const uniquePlans = findPlansToBuyForService(service, plansOnSale);
  const [plan] = uniquePlans;
  return plan && { service: findServiceInPlan(plan, service), plan, uniquePlans };
}
