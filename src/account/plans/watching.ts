import type {
  ProviderRecord,
  SportsRecord,
  SubscriptionPlan,
  UserSubscription,
  WhereToWatchEntry,
} from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { isPartnerService } from '@/utils/title/showings';
import { isLive } from './isLive';

// Which plan plays what. Whatever plays, marks or sells a title, a match or a tournament asks here. A service shows it (a
// "showing"), a plan on sale brings that service ("plans to buy"), and a button offers such a plan ("offer").

/** The service that plans need for live sports, by its id. */
export const SPORTS_PARTNER_PROVIDER_ID = '5f456c2aff9ccd034434e6fd';

/** A title, a match or a tournament. */
type Watchable = Pick<SportsRecord, 'content_type' | 'where_to_watch' | 'matches'>;
type Plan = { providers?: ProviderRecord[] };

/** The plan that is good now, if there is one. The server puts the present one first. */
export const goodPlan = ([plan]: readonly UserSubscription[], now?: number): UserSubscription | undefined =>
  isLive(plan, now) ? plan : undefined;

/** A plan without a price is the dearest. */
export const priceOf = (plan: SubscriptionPlan): number =>
  plan.plan_discount?.price_after_discount ?? Infinity;

const idOf = (service: ProviderRecord) => service._id || service.id;
const nameOf = (service: ProviderRecord) => service.name?.toLowerCase();

/** Some records know a service by its id, some by its name, and not all write that in the same way. */
const isSameService = (one: ProviderRecord, other: ProviderRecord): boolean =>
  (!!idOf(one) && idOf(one) === idOf(other)) || (!!nameOf(one) && nameOf(one) === nameOf(other));

/** The service as the plan knows it, if the plan brings it. */
export const serviceIn = (plan?: Plan, service?: ProviderRecord): ProviderRecord | undefined =>
  service && plan?.providers?.find((provider) => isSameService(provider, service));

export const carries = (plan?: Plan, service?: ProviderRecord): boolean => !!serviceIn(plan, service);

/** The services that play it for whoever has the right plan. The first match tells who shows a tournament. */
function partnerShowings({ content_type, where_to_watch, matches }: Watchable): WhereToWatchEntry[] {
  const showings = (matches ? matches[0]?.where_to_watch : where_to_watch) ?? [];
  const playable = showings.filter(({ partner_title_id }) => partner_title_id);
  // Matches play in the partner's app, which needs no such id, and some lists leave it out.
  return playable.length > 0 && content_type !== 'sport'
    ? playable
    : showings.filter(({ provider }) => isPartnerService(provider?.name));
}

/** Live sports need the sports partner in the plan besides the service that shows them. */
const plays = (plan: Plan, { content_type }: Watchable, { provider }: WhereToWatchEntry): boolean =>
  carries(plan, provider) && (content_type !== 'sport' || carries(plan, { _id: SPORTS_PARTNER_PROVIDER_ID }));

/** Whether whoever has the plan can watch it. */
export const planPlays = (plan: Plan, event: Watchable): boolean =>
  partnerShowings(event).some((showing) => plays(plan, event, showing));

/** The plans on sale that `brings` says yes to, the cheapest first, and of two at one price the later one. */
const plansOnSale = (catalogue: readonly SubscriptionPlan[], brings: (plan: SubscriptionPlan) => boolean) =>
  catalogue
    .filter((plan) => !plan.free_plan && brings(plan))
    .reverse()
    .sort((one, other) => priceOf(one) - priceOf(other));

/** The plans to buy for a service, whatever it shows. */
export const plansWith = (service: ProviderRecord, catalogue: readonly SubscriptionPlan[]) =>
  plansOnSale(catalogue, (plan) => carries(plan, service));

export const isDearer = (plan: SubscriptionPlan, present?: UserSubscription): boolean =>
  priceOf(plan) > (present?.price ?? 0);

/** The App Store starts a cheaper plan only when the present one has run out. */
export const startsAtOnce = (plan: SubscriptionPlan, present?: UserSubscription): boolean =>
  platformName() === 'android' || isDearer(plan, present);

export type WaysToWatch = {
  /** With which service it is played: one in the person's plan, or else one that can be bought. */
  showing?: WhereToWatchEntry;
  /** The person's plan plays it. */
  isInPlan: boolean;
  /** The plans on sale that would, the cheapest first. */
  plansToBuy: SubscriptionPlan[];
  /** A service of our plans shows it, and yet there is none to buy. False until the plans on sale are known. */
  isOutOfPlans: boolean;
  /** One of them would replace a plan that the person pays for. */
  isUpgrade: boolean;
};

export function waysToWatch(
  event: Watchable,
  plans: readonly UserSubscription[],
  catalogue?: readonly SubscriptionPlan[],
  now?: number,
): WaysToWatch {
  const own = goodPlan(plans, now);
  const showings = partnerShowings(event);
  const shownIn = (plan: Plan) => showings.find((showing) => plays(plan, event, showing));
  const inPlan = own && shownIn(own);
  const isOwn = ({ plan_code }: SubscriptionPlan) => !!own && own.plan_code === plan_code;
  const plansToBuy = plansOnSale(
    catalogue ?? [],
    (plan) => !isOwn(plan) && startsAtOnce(plan, own) && !!shownIn(plan),
  );
  const toBuy = showings.find((showing) => plansToBuy.some((plan) => plays(plan, event, showing)));
  return {
    showing: inPlan ?? toBuy ?? showings[0],
    isInPlan: !!inPlan,
    plansToBuy,
    isOutOfPlans: !!catalogue && showings.length > 0 && !inPlan && plansToBuy.length === 0,
    isUpgrade: !!own && !inPlan && own.price !== 0,
  };
}

/** The same for somebody whose plan is not known yet: it is taken to play everything that plans play. */
export const withAwaitedPlan = (ways: WaysToWatch): WaysToWatch =>
  ways.showing ? { ...ways, isInPlan: true, isOutOfPlans: false } : ways;
