import { plansWith, serviceIn } from '@/account/plans/watching';
import type { ProviderRecord, SubscriptionPlan } from '@/constants/records';
import { isPartnerService } from '@/utils/title/showings';

/** Links name the service by the fifth part of their address, "https://site/subscriptions/zee5/". */
const SERVICE_IN_LINK = 4;

function partnerName({ name = '' }: ProviderRecord, link = ''): string {
  const part = link.split('/')[SERVICE_IN_LINK] ?? '';
  // Written exactly as we know it, or it is no name.
  return isPartnerService(part) && part === part.toLowerCase() ? part : name;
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
  const wanted = { name: partnerName(partner, link) };
  const uniquePlans = plansWith(wanted, catalogue);
  const [plan] = uniquePlans;
  return plan && { service: serviceIn(plan, wanted), plan, uniquePlans };
}
