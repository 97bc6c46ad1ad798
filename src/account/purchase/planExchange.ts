import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { isFreePack } from '../plans/isFreePack';
import { isLive, isAutoRenewing } from '../plans/isLive';
import {
  carries,
  activePlan,
  activePlans,
  hasService,
  isBigger,
  isSamePlan,
  planIncludes,
  priceOf,
  canStartNow,
  waysToWatch,
  type NamedPlan as Plan,
  type Watchable,
} from '../plans/watching';
import type { PlanSelection } from './purchaseState';

// Users normally have one plan at a time: buying another one ends it.

/** Whether the server renews the plan automatically. After a failed renewal, the user has to pay. */
const isOngoing = (plan: UserSubscription) =>
  isLive(plan) && plan.status !== 'non_renewing' && !plan.isOverdue;

/** The wanted plan, if the user has it and it renews automatically. The server doesn't sell it again. */
export const planInUse = (own: UserSubscription[], wanted: Plan): UserSubscription | undefined =>
  own.find((plan) => isOngoing(plan) && isSamePlan(plan, wanted));

/** The server gives each user one free pack, and only while they have no active plan. */
export const canHaveFreePack = (own: UserSubscription[]): boolean => !isLive(own[0]) && !own.some(isFreePack);

/** The App Store has no free pack. */
export const isFreePackOffered = (own: UserSubscription[]): boolean =>
  platformName() === 'android' && canHaveFreePack(own);

/** The free packs that play a title or match. Empty if the user can't have one. */
export const freePacksFor = (
  event: Watchable,
  own: UserSubscription[],
  catalogue: SubscriptionPlan[],
): SubscriptionPlan[] =>
  isFreePackOffered(own) ? catalogue.filter((plan) => isFreePack(plan) && planIncludes(plan, event)) : [];

export const freePackRule = (name = 'the free pack') =>
  `You can get ${name} only once, and only if you don’t have a plan.`;

/** The message when the server refuses the free pack. The server doesn't say which part of the rule applies. */
export const freePackRefusalMessage = (own: UserSubscription[] = [], name?: string): string =>
  isLive(own[0]) ? 'You are already Subscribed with this number.' : freePackRule(name);

/** The plan that ends if the user buys the wanted one. It may be the same plan, if they have cancelled it. */
export function planToGiveUp(own: UserSubscription[], wanted: Plan): UserSubscription | undefined {
  const present = planThatEnds(own);
  return present && !planInUse([present], wanted) ? present : undefined;
}

/** The plan that ends with any purchase, with only the services that end with it. */
const planThatEnds = (own: UserSubscription[]): UserSubscription | undefined =>
  platformName() === 'ios' ? combineActivePlans(own) : withoutServicesInOtherPlans(own);

/** Leaves out services that the user keeps: a plan from the App Store continues beside a purchase on Android. */
function withoutServicesInOtherPlans(own: UserSubscription[]): UserSubscription | undefined {
  const present = activePlan(own);
  const others = own.filter((plan) => plan !== present && !isFreePack(plan));
  const providers = present?.providers?.filter((service) => !hasService(others, service));
  return present && { ...present, providers };
}

/** Merges all active plans into one, because a purchase in the App Store ends them together. */
export function combineActivePlans(own: UserSubscription[]): UserSubscription | undefined {
  const [present, ...more] = activePlans(own);
  return present && more.filter((plan) => !isFreePack(plan)).reduce(combinePlans, present);
}

const combinePlans = (present: UserSubscription, other: UserSubscription): UserSubscription => ({
  ...present,
  name: `${present.name} and ${other.name}`,
  providers: [
    ...(present.providers ?? []),
    ...(other.providers ?? []).filter((service) => !carries(present, service)),
  ],
});

/** Converts a wish into the plan that it's about. */
export const planFromSelection = ({
  planCode,
  planName,
  price,
  duration,
  services,
}: PlanSelection): Plan & SubscriptionPlan => ({
  ...{ plan_code: planCode, name: planName, duration, providers: services },
  plan_discount: { price_after_discount: price },
});

/**
 * Returns a message for users who needn't pay: they already have the plan, or one that plays the title they want. That
 * may only turn out when they sign in during the purchase. Returns undefined if the plan can be sold to them.
 */
export function alreadyCoveredMessage(own: UserSubscription[], wish: PlanSelection): string | undefined {
  const { title } = wish;
  const plan = planFromSelection(wish);
  if (planInUse(own, plan)) return `You already have ${plan.name}.`;
  const present = activePlan(own);
  // A free pack soon ends, and users who choose a plan want that one.
  if (!present || isFreePack(present)) return undefined;
  const playing =
    title &&
    activePlans(own).find((one) => !isFreePack(one) && !one.isOverdue && waysToWatch(title, [one]).isInPlan);
  if (playing) return `${title.name} is included in your ${playing.name}.`;
  return canStartNow(plan, own) ? undefined : "You're already Subscribed with this Number.";
}

/** The names of the services that users lose when they switch to the wanted plan. */
export const servicesLost = ({ providers = [] }: Plan, wanted: Plan): string[] =>
  providers.filter((service) => !carries(wanted, service)).flatMap(({ name }) => name ?? []);

/** Whether the user pays for a plan whose renewal has failed. On an iPhone, other plans may end too. */
export const isManualRenewal = (present: UserSubscription = {}, wish: PlanSelection): boolean =>
  !!present.isOverdue &&
  isSamePlan(present, planFromSelection(wish)) &&
  servicesLost(present, planFromSelection(wish)).length === 0;

/** Users lose nothing they have paid for if they give up a free pack. */
const keepsAllOf = (present: UserSubscription | undefined) => (wanted: Plan) =>
  !present || isFreePack(present) || servicesLost(present, wanted).length === 0;

/** Leaves out services that none of these plans have, because no choice can keep them. */
const withoutDiscontinuedServices = (
  present: UserSubscription,
  plans: SubscriptionPlan[],
): UserSubscription => ({
  ...present,
  providers: present.providers?.filter((service) => plans.some((plan) => carries(plan, service))),
});

/** Puts plans first that keep all of the user's services, as far as any plan can. */
export function leastLossFirst(plans: SubscriptionPlan[], own: UserSubscription[]): SubscriptionPlan[] {
  const present = planThatEnds(own);
  const keepsAll = keepsAllOf(present && withoutDiscontinuedServices(present, plans));
  return [...plans.filter(keepsAll), ...plans.filter((plan) => !keepsAll(plan))];
}

/** The plans that are bigger than the user's first one and have all of its services still on sale. Cheapest first. */
export function biggerPlans(catalogue: SubscriptionPlan[], own: UserSubscription[]): SubscriptionPlan[] {
  const [present] = own;
  if (!present) return [];
  const stillSold = withoutDiscontinuedServices(present, catalogue);
  const renewed = own.filter(isAutoRenewing);
  const hasMore = (plan: SubscriptionPlan) => {
    const lost = isFreePack(present) ? [] : servicesLost(present, plan);
    const added = (plan.providers ?? []).filter((service) => !carries(present, service));
    if (lost.length > 0 && added.length <= lost.length) return false;
    // Another plan that renews may already have everything that the bigger one would add.
    return added.length === 0 || !added.every((service) => hasService(renewed, service));
  };
  const owned = [present, ...activePlans(own)];
  return catalogue
    .filter((plan) => !isFreePack(plan) && !owned.some((one) => isSamePlan(one, plan)))
    .filter((plan) => isBigger(plan, stillSold) && priceOf(plan) < Infinity)
    .filter(keepsAllOf(stillSold))
    .filter((plan) => hasMore(plan) && canStartNow(plan, own))
    .sort((one, other) => priceOf(one) - priceOf(other));
}

export const joinWithAnd = (names: string[]) =>
  names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${names.at(-1)}` : names[0];

/** Explains what happens to the user's current plan. */
export function exchangeText(present: UserSubscription, wanted: Plan): string {
  if (isSamePlan(present, wanted)) {
    const end = getFormattedDateToDisplay(present.expiry, 'DD MMM YYYY');
    if (present.isOverdue) return `Your ${present.name} could not be renewed on ${end}.`;
    return `You already have ${present.name}${end ? ` until ${end}` : ''}. You’d be paying for it twice.`;
  }
  return `${wanted.name} replaces your ${present.name} as soon as you pay.${lostServicesText(present, wanted)}`;
}

/** A sentence to add to another one, or "" if nothing is lost. */
export function lostServicesText(present: Plan, wanted: Plan): string {
  const lost = servicesLost(present, wanted);
  return lost.length > 0 ? ` You will no longer have ${joinWithAnd(lost)}.` : '';
}
