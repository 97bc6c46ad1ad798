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
import { isSameTerm } from '@/utils/price';
import { isFreeToWatch, hasActiveService, getPartnerWatchOptions } from '@/utils/title/watchOptions';
import { isTournament } from '@/utils/title/titleFacts';
import { isFreePack } from './isFreePack';
import { isActivePlan } from './planStatus';

// Decides which plans cover a title, match or tournament, for all code that plays or sells it. Each entry of
// `where_to_watch` is a "watch option". Never hard-code which services a plan includes: new ones can join at any time.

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
export type ComparablePlan = Pick<
  SubscriptionPlan & UserSubscription,
  'plan_code' | 'name' | 'duration' | 'providers'
>;

/** The user's active plan, if any. Pass the plans in the order of `getUserPlans`, which puts active ones first. */
export const findActivePlan = (
  [plan]: readonly UserSubscription[],
  now?: number,
): UserSubscription | undefined => (isActivePlan(plan, now) ? plan : undefined);

/** All active plans. There can be more than one, because a plan from the App Store can run alongside another. */
export const findActivePlans = (plans: readonly UserSubscription[], now?: number): UserSubscription[] =>
  plans.filter((plan) => isActivePlan(plan, now));

/** Treats a plan without a price as the most expensive. */
export const getPlanPrice = (plan: SubscriptionPlan): number =>
  plan.plan_discount?.price_after_discount ?? Infinity;

const getComparableName = ({ name }: { name?: string }) => name?.toLowerCase();

/** Some records identify a service by ID, others only by name, and the capitalisation varies. */
const isSameService = (a: ProviderRecord, b: ProviderRecord): boolean =>
  (!!a._id && a._id === b._id) || (!!getComparableName(a) && getComparableName(a) === getComparableName(b));

/** The plan's own record of the service, if the plan includes it. */
export const findServiceInPlan = (plan?: Plan, service?: ProviderRecord): ProviderRecord | undefined =>
  service && plan?.providers?.find((provider) => isSameService(provider, service));

export const includesService = (plan?: Plan, service?: ProviderRecord): boolean =>
  !!findServiceInPlan(plan, service);

/** Whether the other plan has all the services of the first one. */
const isIncludedIn = ({ providers = [] }: Plan, other: Plan): boolean =>
  providers.every((service) => includesService(other, service));

const isOnSale = ({ plan_code }: ComparablePlan): boolean =>
  getPlansOnSale(store.getState()).some((plan) => plan.plan_code === plan_code);

/**
 * Whether the user's plan and the plan on sale are the same. It isn't enough to compare codes, because some servers
 * give a plan another code once the user has it. Monthly and yearly versions count as different plans.
 */
export function isSamePlan(userPlan: ComparablePlan, planOnSale: ComparablePlan): boolean {
  if (userPlan.plan_code === planOnSale.plan_code) return true;
  if (!userPlan.name || getComparableName(userPlan) !== getComparableName(planOnSale)) return false;
  // If a term is missing, assume that the terms match. But if both codes are on sale, they must be different plans.
  const hasSameTerm =
    userPlan.duration && planOnSale.duration
      ? isSameTerm(userPlan.duration, planOnSale.duration)
      : !isOnSale(userPlan);
  return hasSameTerm && isIncludedIn(userPlan, planOnSale) && isIncludedIn(planOnSale, userPlan);
}

export const isServiceInActivePlans = (
  plans: readonly UserSubscription[],
  service?: ProviderRecord,
): boolean => findActivePlans(plans).some((plan) => includesService(plan, service));

/**
 * The services on which subscribers can watch the title or match. They may include discontinued services, which some
 * users still have in their plan. Leaves out services that don't have the title yet.
 */
function getSubscriberWatchOptions(watchable: Watchable, now?: number): WhereToWatchEntry[] {
  const { content_type, matches } = watchable;
  if (content_type !== 'sport') return getPartnerWatchOptions(watchable, now);
  // Unlike titles, matches need no partner ID, and users can buy a plan for them in advance. A tournament has the
  // services of its first match. For a single match, `matches` is missing or empty.
  const shouldUseFirstMatch = matches && (matches.length > 0 || isTournament(watchable));
  return (shouldUseFirstMatch ? matches[0] : watchable)?.where_to_watch ?? [];
}

/** For live sports, the plan has to include the sports partner as well as the service that shows the match. */
const includesWatchOption = (
  plan: Plan,
  { content_type }: Watchable,
  { provider }: WhereToWatchEntry,
): boolean =>
  includesService(plan, provider) &&
  (content_type !== 'sport' || includesService(plan, { _id: SPORTS_PARTNER_PROVIDER_ID }));

/** Whether buying the plan would let the user watch the title or match. */
export const planCovers = (plan: Plan, watchable: Watchable, now?: number): boolean =>
  getSubscriberWatchOptions(watchable, now).some(
    (watchOption) => hasActiveService(watchOption) && includesWatchOption(plan, watchable, watchOption),
  );

/**
 * Whether the record names a service on which subscribers can watch the title or match. This can be false for a title
 * from a list even if a plan covers it, because records in lists may lack the partner ID.
 */
export const hasSubscriberWatchOption = (watchable: Watchable, now?: number): boolean =>
  getSubscriberWatchOptions(watchable, now).length > 0;

/**
 * Whether a card may sell plans for the title or match. If not, the card opens the title's page instead, which finds
 * out whether a plan covers the title, and lists services that show it for free.
 */
export const canOfferPlans = (watchable: Watchable, now?: number): boolean =>
  getSubscriberWatchOptions(watchable, now).some(hasActiveService) && !isFreeToWatch(watchable, now);

/** Whether the plan has all the services of the current one, and more. */
const hasMoreServicesThan = (plan: Plan, currentPlan: Plan): boolean =>
  !!currentPlan.providers?.length && isIncludedIn(currentPlan, plan) && !isIncludedIn(plan, currentPlan);

/**
 * Whether the plan costs more than the user paid for the current one, or has all its services and more. The price alone
 * isn't enough to tell, because in a sale, a bigger plan may cost less than the current one did.
 */
export const isUpgradeFrom = (plan: SubscriptionPlan, currentPlan: UserSubscription = {}): boolean =>
  getPlanPrice(plan) > (currentPlan.price ?? 0) || hasMoreServicesThan(plan, currentPlan);

/** In the App Store, only upgrades start immediately. Any other plan starts when the current one expires. */
const replacesImmediately = (plan: SubscriptionPlan, currentPlan?: UserSubscription): boolean =>
  platformName() === 'android' || isUpgradeFrom(plan, currentPlan);

/**
 * The active plan that has to expire before this one can start. If there are several active plans, checks them all,
 * because their records don't say which one is from the App Store.
 */
export const findPlanToWaitFor = (
  plan: SubscriptionPlan,
  userPlans: readonly UserSubscription[],
): UserSubscription | undefined =>
  findActivePlans(userPlans).find(
    (currentPlan) => !currentPlan.isOverdue && !replacesImmediately(plan, currentPlan),
  );

export const canStartNow = (plan: SubscriptionPlan, userPlans: readonly UserSubscription[]): boolean =>
  !findPlanToWaitFor(plan, userPlans);

/**
 * The plans that pass `isSuitable` and that a user with these active plans can buy. The cheapest comes first. Plans
 * with the same price are in the reverse order of the server's list.
 */
const findPlansToBuy = (
  activePlans: readonly UserSubscription[],
  plansOnSale: readonly SubscriptionPlan[],
  isSuitable: (plan: SubscriptionPlan) => boolean,
) =>
  plansOnSale
    .filter((plan) => !isFreePack(plan) && !activePlans.some((userPlan) => isSamePlan(userPlan, plan)))
    .filter((plan) => canStartNow(plan, activePlans) && isSuitable(plan))
    .reverse()
    .sort((a, b) => getPlanPrice(a) - getPlanPrice(b));

export const findPlansToBuyForService = (
  service: ProviderRecord,
  plansOnSale: readonly SubscriptionPlan[],
  userPlans: readonly UserSubscription[] = [],
) => findPlansToBuy(findActivePlans(userPlans), plansOnSale, (plan) => includesService(plan, service));

export type PlanCoverage = {
  /**
   * Where to watch the title or match: a service in the user's plan, or else in a plan that they can buy. Until the
   * plans on sale have loaded, this can be any active service with a partner ID.
   */
  watchOption?: WhereToWatchEntry;
  isInUserPlan: boolean;
  /** The cheapest comes first. */
  plansToBuy: SubscriptionPlan[];
  /** The user has a paid plan, but none that covers the title or match. */
  needsUpgrade: boolean;
};

export function getPlanCoverage(
  watchable: Watchable,
  userPlans: readonly UserSubscription[],
  plansOnSale?: readonly SubscriptionPlan[],
  now?: number,
  watchOptions = getSubscriberWatchOptions(watchable, now),
): PlanCoverage {
  const activeWatchOptions = watchOptions.filter(hasActiveService);
  const findWatchOption = (plan: Plan, candidates = [...activeWatchOptions, ...watchOptions]) =>
    candidates.find((watchOption) => includesWatchOption(plan, watchable, watchOption));
  const activePlans = findActivePlans(userPlans, now);
  const userPlan = activePlans.find((plan) => findWatchOption(plan)) ?? activePlans[0];
  const watchOptionInPlan = userPlan && findWatchOption(userPlan);
  const plansToBuy = findPlansToBuy(
    activePlans,
    plansOnSale ?? [],
    (plan) => !!findWatchOption(plan, activeWatchOptions),
  );
  const watchOptionToBuy = activeWatchOptions.find((watchOption) =>
    plansToBuy.some((plan) => includesWatchOption(plan, watchable, watchOption)),
  );
  const likelyWatchOption = plansOnSale
    ? undefined
    : activeWatchOptions.find(({ partner_title_id }) => partner_title_id);
  return {
    watchOption: watchOptionInPlan ?? watchOptionToBuy ?? likelyWatchOption,
    isInUserPlan: !!watchOptionInPlan,
    plansToBuy,
    needsUpgrade: !!userPlan && !watchOptionInPlan && !isFreePack(userPlan),
  };
}

/**
 * The coverage to show on a card, whose record may lack partner IDs. If the record names no service for subscribers,
 * this assumes that every service in `where_to_watch` has the title. That's safe, because a tap on such a card opens
 * the title's page instead of selling a plan.
 */
export const getCardPlanCoverage: typeof getPlanCoverage = (title, userPlans, plansOnSale, now) => {
  const knownOptions = getSubscriberWatchOptions(title, now);
  const watchOptions = knownOptions.length > 0 ? knownOptions : title.where_to_watch;
  return getPlanCoverage(title, userPlans, plansOnSale, now, watchOptions);
};

/** For use until the user's plan has loaded: assumes that it covers everything that the plans on sale cover. */
export const assumeCoveredByUserPlan = (coverage: PlanCoverage): PlanCoverage =>
  coverage.watchOption ? { ...coverage, isInUserPlan: true } : coverage;
