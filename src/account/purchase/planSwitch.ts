import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { isFreePack } from '../plans/isFreePack';
import { isActivePlan, isAutoRenewing } from '../plans/planStatus';
import {
  includesService,
  findActivePlan,
  findActivePlans,
  isServiceInActivePlans,
  isUpgradeFrom,
  isSamePlan,
  planCovers,
  getPlanPrice,
  canStartNow,
  getPlanCoverage,
  type ComparablePlan,
  type Watchable,
} from '../plans/planCoverage';
import type { PlanSelection } from './purchaseState';

// What happens to the user's plan when they buy another one. Normally, the new plan replaces it.

/** Whether the plan continues without another purchase. After a failed renewal, the user has to pay again. */
const continuesWithoutPurchase = (plan: UserSubscription) =>
  isActivePlan(plan) && plan.status !== 'non_renewing' && !plan.isOverdue;

/** The user's own record of the new plan, if they have it and it renews. The server doesn't sell it to them again. */
export const findSameRenewingPlan = (
  userPlans: UserSubscription[],
  newPlan: ComparablePlan,
): UserSubscription | undefined =>
  userPlans.find((plan) => continuesWithoutPurchase(plan) && isSamePlan(plan, newPlan));

/** The server gives each user one free pack, and only while they have no active plan. */
export const isEligibleForFreePack = (userPlans: UserSubscription[]): boolean =>
  !isActivePlan(userPlans[0]) && !userPlans.some(isFreePack);

/** The App Store has no free pack. */
export const isFreePackOffered = (userPlans: UserSubscription[]): boolean =>
  platformName() === 'android' && isEligibleForFreePack(userPlans);

/** The free packs that include a title or match. Empty if the user can't have one. */
export const findFreePacks = (
  watchable: Watchable,
  userPlans: UserSubscription[],
  plansOnSale: SubscriptionPlan[],
): SubscriptionPlan[] =>
  isFreePackOffered(userPlans)
    ? plansOnSale.filter((plan) => isFreePack(plan) && planCovers(plan, watchable))
    : [];

export const getFreePackRuleText = (name = 'the free pack') =>
  `You can get ${name} only once, and only if you don’t have a plan.`;

/** The server gives no reason when it refuses the free pack, so guess it from the user's plans. */
export const getFreePackRefusalMessage = (userPlans: UserSubscription[] = [], name?: string): string =>
  isActivePlan(userPlans[0]) ? 'You are already Subscribed with this number.' : getFreePackRuleText(name);

/** Combines the plans that end if the user buys the new one. This can be the same plan, if it won't renew by itself. */
export function combinePlansToReplace(
  userPlans: UserSubscription[],
  newPlan: ComparablePlan,
): UserSubscription | undefined {
  const currentPlan = combinePlansEndedByPurchase(userPlans);
  return currentPlan && !findSameRenewingPlan([currentPlan], newPlan) ? currentPlan : undefined;
}

/** Combines the plans that end with any purchase, without the services that the user keeps through other plans. */
const combinePlansEndedByPurchase = (userPlans: UserSubscription[]): UserSubscription | undefined =>
  platformName() === 'ios' ? combineActivePlans(userPlans) : getCurrentPlanWithoutSharedServices(userPlans);

/**
 * Returns the current plan without the services that the user's other plans include. The user keeps those, because a
 * purchase on Android doesn't end a plan from the App Store.
 */
function getCurrentPlanWithoutSharedServices(userPlans: UserSubscription[]): UserSubscription | undefined {
  const currentPlan = findActivePlan(userPlans);
  const otherPlans = userPlans.filter((plan) => plan !== currentPlan && !isFreePack(plan));
  const providers = currentPlan?.providers?.filter((service) => !isServiceInActivePlans(otherPlans, service));
  return currentPlan && { ...currentPlan, providers };
}

/**
 * Merges all active plans into one, because a purchase in the App Store ends them together. Leaves out a free pack if
 * there is also a paid plan.
 */
export function combineActivePlans(userPlans: UserSubscription[]): UserSubscription | undefined {
  const [currentPlan, ...otherPlans] = findActivePlans(userPlans);
  return currentPlan && otherPlans.filter((plan) => !isFreePack(plan)).reduce(combineTwoPlans, currentPlan);
}

const combineTwoPlans = (currentPlan: UserSubscription, other: UserSubscription): UserSubscription => ({
  ...currentPlan,
  name: `${currentPlan.name} and ${other.name}`,
  providers: [
    ...(currentPlan.providers ?? []),
    ...(other.providers ?? []).filter((service) => !includesService(currentPlan, service)),
  ],
});

/** Returns the selected plan as a record, to compare it with others. */
export const getSelectedPlan = ({
  planCode,
  planName,
  price,
  duration,
  services,
}: PlanSelection): ComparablePlan & SubscriptionPlan => ({
  plan_code: planCode,
  name: planName,
  duration,
  providers: services,
  plan_discount: { price_after_discount: price },
});

/**
 * Explains why the user can't buy the selected plan: they already have it, their own plan includes the title they want,
 * or the App Store would only start the new plan later. Returns undefined if they can buy it. The app may only find
 * this out during the purchase, when they sign in.
 */
export function getAlreadySubscribedMessage(
  userPlans: UserSubscription[],
  selection: PlanSelection,
): string | undefined {
  const { titleToWatch } = selection;
  const plan = getSelectedPlan(selection);
  if (findSameRenewingPlan(userPlans, plan)) return `You already have ${plan.name}.`;
  const currentPlan = findActivePlan(userPlans);
  // A free pack ends soon, so sell a plan even if the pack includes the title.
  if (!currentPlan || isFreePack(currentPlan)) return undefined;
  const coveringPlan =
    titleToWatch &&
    findActivePlans(userPlans).find(
      (userPlan) =>
        !isFreePack(userPlan) &&
        !userPlan.isOverdue &&
        getPlanCoverage(titleToWatch, [userPlan]).isInUserPlan,
    );
  if (coveringPlan) return `${titleToWatch.name} is included in your ${coveringPlan.name}.`;
  return canStartNow(plan, userPlans) ? undefined : "You're already Subscribed with this Number.";
}

export const getServiceNamesOnlyIn = (
  { providers = [] }: ComparablePlan,
  otherPlan: ComparablePlan,
): string[] =>
  providers.filter((service) => !includesService(otherPlan, service)).flatMap(({ name }) => name ?? []);

/**
 * Whether the purchase only renews an overdue plan. False if the user would also lose services, for example because a
 * purchase on an iPhone ends all their plans.
 */
export const isManualRenewal = (currentPlan: UserSubscription = {}, selection: PlanSelection): boolean =>
  !!currentPlan.isOverdue &&
  isSamePlan(currentPlan, getSelectedPlan(selection)) &&
  getServiceNamesOnlyIn(currentPlan, getSelectedPlan(selection)).length === 0;

/** Checks whether a new plan has all services of the current one. Those of a free pack don't count. */
const keepsServicesOf = (currentPlan: UserSubscription | undefined) => (newPlan: ComparablePlan) =>
  !currentPlan || isFreePack(currentPlan) || getServiceNamesOnlyIn(currentPlan, newPlan).length === 0;

/** Leaves out services that none of these plans have, because the user would lose them with any plan. */
const withoutDiscontinuedServices = (
  currentPlan: UserSubscription,
  plans: SubscriptionPlan[],
): UserSubscription => ({
  ...currentPlan,
  providers: currentPlan.providers?.filter((service) => plans.some((plan) => includesService(plan, service))),
});

/** Puts plans first if the user would lose no services by buying them. Ignores services that none of the plans have. */
export function preferPlansThatKeepServices(
  plans: SubscriptionPlan[],
  userPlans: UserSubscription[],
): SubscriptionPlan[] {
  const currentPlan = combinePlansEndedByPurchase(userPlans);
  const keepsAllServices = keepsServicesOf(currentPlan && withoutDiscontinuedServices(currentPlan, plans));
  return [...plans.filter(keepsAllServices), ...plans.filter((plan) => !keepsAllServices(plan))];
}

/** The cheapest upgrade comes first. Upgrades keep all services of the current plan that are still on sale. */
export function findUpgrades(
  plansOnSale: SubscriptionPlan[],
  userPlans: UserSubscription[],
): SubscriptionPlan[] {
  const [currentPlan] = userPlans;
  if (!currentPlan) return [];
  const planWithServicesOnSale = withoutDiscontinuedServices(currentPlan, plansOnSale);
  const renewingPlans = userPlans.filter(isAutoRenewing);
  const isWorthwhile = (plan: SubscriptionPlan) => {
    const lostServiceNames = isFreePack(currentPlan) ? [] : getServiceNamesOnlyIn(currentPlan, plan);
    const addedServices = (plan.providers ?? []).filter((service) => !includesService(currentPlan, service));
    // If the user would lose services that are no longer on sale, the upgrade has to add more than they lose.
    if (lostServiceNames.length > 0 && addedServices.length <= lostServiceNames.length) return false;
    // Another plan that renews may already have everything that the upgrade would add.
    return (
      addedServices.length === 0 ||
      !addedServices.every((service) => isServiceInActivePlans(renewingPlans, service))
    );
  };
  const excludedPlans = [currentPlan, ...findActivePlans(userPlans)];
  return plansOnSale
    .filter((plan) => !isFreePack(plan) && !excludedPlans.some((excluded) => isSamePlan(excluded, plan)))
    .filter((plan) => isUpgradeFrom(plan, planWithServicesOnSale) && getPlanPrice(plan) < Infinity)
    .filter(keepsServicesOf(planWithServicesOnSale))
    .filter((plan) => isWorthwhile(plan) && canStartNow(plan, userPlans))
    .sort((a, b) => getPlanPrice(a) - getPlanPrice(b));
}

export const joinWithAnd = (names: string[]) =>
  names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${names.at(-1)}` : names[0];

export function getPlanSwitchText(currentPlan: UserSubscription, newPlan: ComparablePlan): string {
  if (isSamePlan(currentPlan, newPlan)) {
    const expiryDate = getFormattedDateToDisplay(currentPlan.expiry, 'DD MMM YYYY');
    if (currentPlan.isOverdue) return `Your ${currentPlan.name} could not be renewed on ${expiryDate}.`;
    return `You already have ${currentPlan.name}${expiryDate ? ` until ${expiryDate}` : ''}. You’d be paying for it twice.`;
  }
  return `${newPlan.name} replaces your ${currentPlan.name} as soon as you pay.${getLostServicesText(currentPlan, newPlan)}`;
}

/** Returns a sentence that starts with a space, to follow another one, or "" if the user loses nothing. */
export function getLostServicesText(currentPlan: ComparablePlan, newPlan: ComparablePlan): string {
  const lostServiceNames = getServiceNamesOnlyIn(currentPlan, newPlan);
  return lostServiceNames.length > 0 ? ` You will no longer have ${joinWithAnd(lostServiceNames)}.` : '';
}
