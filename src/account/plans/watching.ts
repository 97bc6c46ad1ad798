import type {
  ProviderRecord,
  SportsRecord,
  SubscriptionPlan,
  UserSubscription,
  WhereToWatchEntry,
} from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { SPORTS_PARTNER_PROVIDER_ID } from '@/utils/knownServices';
import { isSameDuration } from '@/utils/price';
import { isFree, isServiceActive, getPartnerShowings } from '@/utils/title/showings';
import { isTournament } from '@/utils/title/titleFacts';
import { isFreePack } from './isFreePack';
import { isLive } from './isLive';

// Which plan plays what. Code that plays, marks or sells a title, match or tournament asks here. A service shows it (a
// "showing"), plans on sale include that service ("plans to buy"), and a button offers such a plan ("offer"). Only the
// plans themselves tell which services they include, because a service can join at any time.

/** A title, a match or a tournament. */
export type Watchable = Pick<
  SportsRecord,
  | 'content_type'
  | 'where_to_watch'
  | 'release_date'
  | 'episodes'
  | 'matches'
  | 'tournament'
  | 'tournament_name'
>;
type Plan = { providers?: ProviderRecord[] };
export type NamedPlan = Pick<
  SubscriptionPlan & UserSubscription,
  'plan_code' | 'name' | 'duration' | 'providers'
>;

/** The active plan, if any. Expects the plans as `getUserPlans` sorts them. */
export const activePlan = (
  [plan]: readonly UserSubscription[],
  now?: number,
): UserSubscription | undefined => (isLive(plan, now) ? plan : undefined);

/** All active plans. One from the App Store can run beside another. */
export const activePlans = (plans: readonly UserSubscription[], now?: number): UserSubscription[] =>
  plans.filter((plan) => isLive(plan, now));

/** A plan without a price counts as the most expensive. */
export const priceOf = (plan: SubscriptionPlan): number =>
  plan.plan_discount?.price_after_discount ?? Infinity;

const nameOf = ({ name }: { name?: string }) => name?.toLowerCase();

/** Some records identify a service by ID, others by name, with different capitalization. */
const isSameService = (one: ProviderRecord, other: ProviderRecord): boolean =>
  (!!one._id && one._id === other._id) || (!!nameOf(one) && nameOf(one) === nameOf(other));

/** The plan's own record of the service, if the plan includes it. */
export const serviceIn = (plan?: Plan, service?: ProviderRecord): ProviderRecord | undefined =>
  service && plan?.providers?.find((provider) => isSameService(provider, service));

export const carries = (plan?: Plan, service?: ProviderRecord): boolean => !!serviceIn(plan, service);

const hasAllOf = ({ providers = [] }: Plan, other: Plan): boolean =>
  providers.every((service) => carries(other, service));

const isOnSale = ({ plan_code }: NamedPlan): boolean =>
  getPlansOnSale(store.getState()).some((plan) => plan.plan_code === plan_code);

/**
 * Whether `own` is the same plan as `sold`. Servers may sell a plan under one code and run it under another. Monthly
 * and yearly versions are different plans. If a record gives no duration, they are told apart by their codes, because
 * both are on sale.
 */
export function isSamePlan(own: NamedPlan, sold: NamedPlan): boolean {
  if (own.plan_code === sold.plan_code) return true;
  if (!own.name || nameOf(own) !== nameOf(sold)) return false;
  const isAsLong =
    own.duration && sold.duration ? isSameDuration(own.duration, sold.duration) : !isOnSale(own);
  return isAsLong && hasAllOf(own, sold) && hasAllOf(sold, own);
}

/** Whether any active plan includes the service. */
export const hasService = (plans: readonly UserSubscription[], service?: ProviderRecord): boolean =>
  activePlans(plans).some((plan) => carries(plan, service));

/**
 * The services that play it now for users whose plan includes them. Matches play in the partner's app, which needs no
 * title ID, and are sold before they start. For a tournament, the first match decides; a match has no `matches`, or an
 * empty list. Services that are no longer sold are included, because they still play for users who have them.
 */
function showingsForPlans(event: Watchable, now?: number): WhereToWatchEntry[] {
  const { content_type, matches } = event;
  if (content_type !== 'sport') return getPartnerShowings(event, now);
  const hasMatches = matches && (matches.length > 0 || isTournament(event));
  return (hasMatches ? matches[0] : event)?.where_to_watch ?? [];
}

/** For live sports, a plan needs the sports partner as well as the service that shows them. */
const includesShowing = (plan: Plan, { content_type }: Watchable, { provider }: WhereToWatchEntry): boolean =>
  carries(plan, provider) && (content_type !== 'sport' || carries(plan, { _id: SPORTS_PARTNER_PROVIDER_ID }));

/** Whether the user can watch it after buying the plan. */
export const planIncludes = (plan: Plan, event: Watchable, now?: number): boolean =>
  showingsForPlans(event, now).some(
    (showing) => isServiceActive(showing) && includesShowing(plan, event, showing),
  );

/** Whether the record says that plans can play it now. Records in lists may leave this out. */
export const isIncludedInPlans = (event: Watchable, now?: number): boolean =>
  showingsForPlans(event, now).length > 0;

/**
 * Whether a card may sell plans for it. Otherwise the card opens the title's page, which knows whether a plan plays it,
 * and names services that show it for free.
 */
export const canOfferPlans = (event: Watchable, now?: number): boolean =>
  showingsForPlans(event, now).some(isServiceActive) && !isFree(event, now);

/** Whether `other` has all services of `present` and more. */
const addsTo = (present: Plan, other: Plan): boolean =>
  !!present.providers?.length && hasAllOf(present, other) && !hasAllOf(other, present);

/** Compares services as well as prices: in a sale, a plan with more services may cost less than the present one did. */
export const isBigger = (plan: SubscriptionPlan, present: UserSubscription = {}): boolean =>
  priceOf(plan) > (present.price ?? 0) || addsTo(present, plan);

/** The App Store starts a smaller plan only after the present one has expired. */
const startsAtOnce = (plan: SubscriptionPlan, present?: UserSubscription): boolean =>
  platformName() === 'android' || isBigger(plan, present);

/** The active plan that has to expire before this one starts. Any active plan may be the one from the App Store. */
export const planToWaitFor = (
  plan: SubscriptionPlan,
  own: readonly UserSubscription[],
): UserSubscription | undefined =>
  activePlans(own).find((present) => !present.isOverdue && !startsAtOnce(plan, present));

export const canStartNow = (plan: SubscriptionPlan, own: readonly UserSubscription[]): boolean =>
  !planToWaitFor(plan, own);

/**
 * The plans that pass `isWanted` and that a user with these active plans can buy. The cheapest comes first and, at the
 * same price, the later one in the catalogue.
 */
const plansFor = (
  good: readonly UserSubscription[],
  catalogue: readonly SubscriptionPlan[],
  isWanted: (plan: SubscriptionPlan) => boolean,
) =>
  catalogue
    .filter((plan) => !isFreePack(plan) && !good.some((own) => isSamePlan(own, plan)))
    .filter((plan) => canStartNow(plan, good) && isWanted(plan))
    .reverse()
    .sort((one, other) => priceOf(one) - priceOf(other));

/** The plans that the user can buy for a service, whatever it shows. */
export const plansWith = (
  service: ProviderRecord,
  catalogue: readonly SubscriptionPlan[],
  own: readonly UserSubscription[] = [],
) => plansFor(activePlans(own), catalogue, (plan) => carries(plan, service));

export type WaysToWatch = {
  /**
   * The service that plays it: one in the user's plan, or else one that can be bought. Undefined if no plan plays it
   * now. Until the plans on sale are known, a title with a partner's ID counts as playable.
   */
  showing?: WhereToWatchEntry;
  /** The user's plan plays it. */
  isInPlan: boolean;
  /** The plans on sale that would play it, the cheapest first. */
  plansToBuy: SubscriptionPlan[];
  /** The user has a paid plan, but none that plays it. */
  isUpgrade: boolean;
};

export function waysToWatch(
  event: Watchable,
  plans: readonly UserSubscription[],
  catalogue?: readonly SubscriptionPlan[],
  now?: number,
  showings = showingsForPlans(event, now),
): WaysToWatch {
  const sold = showings.filter(isServiceActive);
  const shownIn = (plan: Plan, among = [...sold, ...showings]) =>
    among.find((showing) => includesShowing(plan, event, showing));
  const good = activePlans(plans, now);
  const own = good.find((plan) => shownIn(plan)) ?? good[0];
  const inPlan = own && shownIn(own);
  const plansToBuy = plansFor(good, catalogue ?? [], (plan) => !!shownIn(plan, sold));
  const toBuy = sold.find((showing) => plansToBuy.some((plan) => includesShowing(plan, event, showing)));
  const expected = catalogue ? undefined : sold.find(({ partner_title_id }) => partner_title_id);
  return {
    showing: inPlan ?? toBuy ?? expected,
    isInPlan: !!inPlan,
    plansToBuy,
    isUpgrade: !!own && !inPlan && !isFreePack(own),
  };
}

/**
 * What a card shows. If its record doesn't tell whether a plan plays the title, this goes by the names of the services,
 * and a press opens the title's page instead of selling a plan.
 */
export const waysOnCard: typeof waysToWatch = (title, plans, catalogue, now) =>
  waysToWatch(title, plans, catalogue, now, isIncludedInPlans(title, now) ? undefined : title.where_to_watch);

/** Until the user's plan has loaded, it counts as playing everything that plans play. */
export const withAwaitedPlan = (ways: WaysToWatch): WaysToWatch =>
  ways.showing ? { ...ways, isInPlan: true } : ways;
