import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { platformName } from '@/platform/platformName';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { isFreePack } from '../plans/isFreePack';
import { isLive, isRenewed } from '../plans/isLive';
import {
  carries,
  goodPlan,
  goodPlans,
  hasService,
  isBigger,
  isSamePlan,
  planPlays,
  priceOf,
  startsBeside,
  waysToWatch,
  type NamedPlan as Plan,
  type Watchable,
} from '../plans/watching';
import type { PlanWish } from './purchaseState';

// Somebody has one plan at a time: with the next one, the present one ends.

/** Whether the server renews it by itself. After a renewal that has failed, somebody has to pay. */
const goesOn = (plan: UserSubscription) => isLive(plan) && plan.status !== 'non_renewing' && !plan.isOverdue;

/** The plan itself, while it goes on: the server does not sell it again. */
export const planInUse = (own: UserSubscription[], wanted: Plan): UserSubscription | undefined =>
  own.find((plan) => goesOn(plan) && isSamePlan(plan, wanted));

/** The server gives the free pack once, and to nobody who has a plan. */
export const canHaveFreePack = (own: UserSubscription[]): boolean => !isLive(own[0]) && !own.some(isFreePack);

/** The App Store has none. */
export const isFreePackOffered = (own: UserSubscription[]): boolean =>
  platformName() === 'android' && canHaveFreePack(own);

/** The free packs that play a title or match, for somebody who can still have one. */
export const freePacksFor = (
  event: Watchable,
  own: UserSubscription[],
  catalogue: SubscriptionPlan[],
): SubscriptionPlan[] =>
  isFreePackOffered(own) ? catalogue.filter((plan) => isFreePack(plan) && planPlays(plan, event)) : [];

export const freePackRule = (name = 'The free pack') => `${name} is free once, for people without a plan.`;

/** What somebody reads to whom the server has refused the free pack: it does not say which part of the rule counts. */
export const whyNoFreePack = (own: UserSubscription[] = [], name?: string): string =>
  isLive(own[0]) ? 'You are already Subscribed with this number.' : freePackRule(name);

/** The plan that ends when this person buys the other one. That can be the same one, when they have cancelled it. */
export function planToGiveUp(own: UserSubscription[], wanted: Plan): UserSubscription | undefined {
  const present = planThatEnds(own);
  return present && !planInUse([present], wanted) ? present : undefined;
}

/** The plan that ends with any other, and of its services those that end with it. */
const planThatEnds = (own: UserSubscription[]): UserSubscription | undefined =>
  platformName() === 'ios' ? goodPlansAsOne(own) : withoutKept(own);

/** A plan of the App Store goes on beside what is bought on Android. */
function withoutKept(own: UserSubscription[]): UserSubscription | undefined {
  const present = goodPlan(own);
  const others = own.filter((plan) => plan !== present && !isFreePack(plan));
  const providers = present?.providers?.filter((service) => !hasService(others, service));
  return present && { ...present, providers };
}

/** With a plan of the App Store all others end, and somebody reads of them as of one. */
export function goodPlansAsOne(own: UserSubscription[]): UserSubscription | undefined {
  const [present, ...more] = goodPlans(own);
  return present && more.filter((plan) => !isFreePack(plan)).reduce(withPlan, present);
}

const withPlan = (present: UserSubscription, other: UserSubscription): UserSubscription => ({
  ...present,
  name: `${present.name} and ${other.name}`,
  providers: [
    ...(present.providers ?? []),
    ...(other.providers ?? []).filter((service) => !carries(present, service)),
  ],
});

/** What somebody wants to buy, as the plan that it is. */
export const planIn = ({
  planCode,
  planName,
  price,
  duration,
  services,
}: PlanWish): Plan & SubscriptionPlan => ({
  ...{ plan_code: planCode, name: planName, duration, providers: services },
  plan_discount: { price_after_discount: price },
});

/**
 * What somebody reads who need not pay: the plan is theirs already, or the one that they have plays what they came for.
 * They can turn out to have it only when they sign in on the way. Nothing when the plan can be sold to them.
 */
export function whyNotToPay(own: UserSubscription[], wish: PlanWish): string | undefined {
  const { title } = wish;
  const plan = planIn(wish);
  if (planInUse(own, plan)) return `You have ${plan.name} already.`;
  const present = goodPlan(own);
  // A free pack is soon over, and whoever has chosen a plan wants that.
  if (!present || isFreePack(present)) return undefined;
  const playing =
    title &&
    goodPlans(own).find((one) => !isFreePack(one) && !one.isOverdue && waysToWatch(title, [one]).isInPlan);
  if (playing) return `Your ${playing.name} plays ${title.name}.`;
  return startsBeside(plan, own) ? undefined : "You're already Subscribed with this Number.";
}

/** What somebody no longer has who gives up the first plan for the other one. */
export const servicesLost = ({ providers = [] }: Plan, wanted: Plan): string[] =>
  providers.filter((service) => !carries(wanted, service)).flatMap(({ name }) => name ?? []);

/** Whether somebody pays by hand for the plan whose renewal has failed. On an iPhone, another one can end with it. */
export const isPaidAnew = (present: UserSubscription = {}, wish: PlanWish): boolean =>
  !!present.isOverdue &&
  isSamePlan(present, planIn(wish)) &&
  servicesLost(present, planIn(wish)).length === 0;

/** With a free pack nobody loses what they have paid for. */
const keepsAllOf = (present: UserSubscription | undefined) => (wanted: Plan) =>
  !present || isFreePack(present) || servicesLost(present, wanted).length === 0;

/** Nobody can keep a service that none of these plans has any more. */
const withoutUnsold = (present: UserSubscription, plans: SubscriptionPlan[]): UserSubscription => ({
  ...present,
  providers: present.providers?.filter((service) => plans.some((plan) => carries(plan, service))),
});

/** First the plans with which nothing is lost that could be kept, then the others. */
export function leastLossFirst(plans: SubscriptionPlan[], own: UserSubscription[]): SubscriptionPlan[] {
  const present = planThatEnds(own);
  const keepsAll = keepsAllOf(present && withoutUnsold(present, plans));
  return [...plans.filter(keepsAll), ...plans.filter((plan) => !keepsAll(plan))];
}

/** The plans that are bigger than the first one and have everything of it that is still sold, the cheapest first. */
export function biggerPlans(catalogue: SubscriptionPlan[], own: UserSubscription[]): SubscriptionPlan[] {
  const [present] = own;
  if (!present) return [];
  const stillSold = withoutUnsold(present, catalogue);
  const renewed = own.filter(isRenewed);
  const hasMore = (plan: SubscriptionPlan) => {
    const lost = isFreePack(present) ? [] : servicesLost(present, plan);
    const added = (plan.providers ?? []).filter((service) => !carries(present, service));
    if (lost.length > 0 && added.length <= lost.length) return false;
    // Another plan that goes on can have all that the bigger one would add.
    return added.length === 0 || !added.every((service) => hasService(renewed, service));
  };
  const owned = [present, ...goodPlans(own)];
  return catalogue
    .filter((plan) => !isFreePack(plan) && !owned.some((one) => isSamePlan(one, plan)))
    .filter((plan) => isBigger(plan, stillSold) && priceOf(plan) < Infinity)
    .filter(keepsAllOf(stillSold))
    .filter((plan) => hasMore(plan) && startsBeside(plan, own))
    .sort((one, other) => priceOf(one) - priceOf(other));
}

export const inWords = (names: string[]) =>
  names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${names.at(-1)}` : names[0];

/** What becomes of the present plan. */
export function exchangeText(present: UserSubscription, wanted: Plan): string {
  if (isSamePlan(present, wanted)) {
    const end = getFormattedDateToDisplay(present.expiry, 'DD MMM YYYY');
    if (present.isOverdue) return `Your ${present.name} could not be renewed on ${end}.`;
    return `You have ${present.name} already${end ? `, until ${end}` : ''}. You would pay for it twice.`;
  }
  return `${wanted.name} replaces your ${present.name} as soon as you pay.${lossText(present, wanted)}`;
}

/** A sentence to follow another one; blank when nothing is lost. */
export function lossText(present: Plan, wanted: Plan): string {
  const lost = servicesLost(present, wanted);
  return lost.length > 0 ? ` You will no longer have ${inWords(lost)}.` : '';
}
