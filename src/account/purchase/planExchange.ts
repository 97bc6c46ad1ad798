import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { getFormattedDateToDisplay } from '@/utils/dates';
import { isLive } from '../plans/isLive';

// Somebody has one plan at a time: with the next one, the present one ends.

type Plan = Pick<SubscriptionPlan & UserSubscription, 'plan_code' | 'name' | 'providers'>;

const isSamePlan = (one: Plan, other: Plan) => one.plan_code === other.plan_code;

/**
 * The plan that ends when this person buys the other one. That can be the same one, when they have cancelled it. While
 * it goes on, the server does not sell it again.
 */
export function planToGiveUp(own: UserSubscription[], wanted: Plan): UserSubscription | undefined {
  const [present] = own;
  return isLive(present) && !(present.status === 'live' && isSamePlan(present, wanted)) ? present : undefined;
}

const servicesOf = ({ providers = [] }: Plan) => providers.flatMap(({ name }) => name ?? []);

function servicesLost(present: Plan, wanted: Plan): string[] {
  const kept = servicesOf(wanted).map((name) => name.toLowerCase());
  return servicesOf(present).filter((name) => !kept.includes(name.toLowerCase()));
}

const priceOf = ({ plan_discount }: SubscriptionPlan) => plan_discount?.price_after_discount ?? 0;

/**
 * The plans that have everything of the present one and cost more, the cheapest first. With a free pack nobody loses
 * what they have paid for.
 */
export const biggerPlans = (catalogue: SubscriptionPlan[], present: UserSubscription): SubscriptionPlan[] =>
  catalogue
    .filter((plan) => !plan.free_plan && !isSamePlan(plan, present))
    .filter((plan) => priceOf(plan) > (present.price ?? 0))
    .filter((plan) => present.free_plan || servicesLost(present, plan).length === 0)
    .sort((one, other) => priceOf(one) - priceOf(other));

const inWords = (names: string[]) =>
  names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${names.at(-1)}` : names[0];

/** What becomes of the present plan. */
export function exchangeText(present: UserSubscription, wanted: Plan): string {
  if (isSamePlan(present, wanted)) {
    const end = getFormattedDateToDisplay(present.expiry, 'DD MMM YYYY');
    return `You have ${present.name} already${end ? `, until ${end}` : ''}. You would pay for it twice.`;
  }
  const lost = servicesLost(present, wanted);
  const end = `${wanted.name} replaces your ${present.name} as soon as you pay.`;
  return lost.length > 0 ? `${end} You will no longer have ${inWords(lost)}.` : end;
}
