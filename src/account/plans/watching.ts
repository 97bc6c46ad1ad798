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
import { isFree, isOpen, partnerShowings } from '@/utils/title/showings';
import { isTournament } from '@/utils/title/titleFacts';
import { isFreePack } from './isFreePack';
import { isLive } from './isLive';

// Which plan plays what. Whatever plays, marks or sells a title, a match or a tournament asks here. A service shows it (a
// "showing"), a plan on sale brings that service ("plans to buy"), and a button offers such a plan ("offer"). What comes
// with plans, those on sale and the person's own say alone: a service can join them at any time.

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

/** The plan that is good now, if there is one. Of several, the one that the server names first. */
export const goodPlan = ([plan]: readonly UserSubscription[], now?: number): UserSubscription | undefined =>
  isLive(plan, now) ? plan : undefined;

/** All that are good now. One of the App Store can go on beside another. */
export const goodPlans = (plans: readonly UserSubscription[], now?: number): UserSubscription[] =>
  plans.filter((plan) => isLive(plan, now));

/** A plan without a price is the dearest. */
export const priceOf = (plan: SubscriptionPlan): number =>
  plan.plan_discount?.price_after_discount ?? Infinity;

const nameOf = ({ name }: { name?: string }) => name?.toLowerCase();

/** Some records know a service by its id, some by its name, and not all write that in the same way. */
const isSameService = (one: ProviderRecord, other: ProviderRecord): boolean =>
  (!!one._id && one._id === other._id) || (!!nameOf(one) && nameOf(one) === nameOf(other));

/** The service as the plan knows it, if the plan brings it. */
export const serviceIn = (plan?: Plan, service?: ProviderRecord): ProviderRecord | undefined =>
  service && plan?.providers?.find((provider) => isSameService(provider, service));

export const carries = (plan?: Plan, service?: ProviderRecord): boolean => !!serviceIn(plan, service);

const hasAllOf = ({ providers = [] }: Plan, other: Plan): boolean =>
  providers.every((service) => carries(other, service));

const isOnSale = ({ plan_code }: NamedPlan): boolean =>
  getPlansOnSale(store.getState()).some((plan) => plan.plan_code === plan_code);

/**
 * Whether somebody has this very plan. Servers can sell it under one code, and let it run under another. The same for a
 * month and for a year are two: where the catalogue does not tell for how long a plan is, it has both codes.
 */
export function isSamePlan(own: NamedPlan, sold: NamedPlan): boolean {
  if (own.plan_code === sold.plan_code) return true;
  if (!own.name || nameOf(own) !== nameOf(sold)) return false;
  const isAsLong = own.duration && sold.duration ? isSameTerm(own.duration, sold.duration) : !isOnSale(own);
  return isAsLong && hasAllOf(own, sold) && hasAllOf(sold, own);
}

/** Whether one of a person's good plans brings the service. */
export const hasService = (plans: readonly UserSubscription[], service?: ProviderRecord): boolean =>
  goodPlans(plans).some((plan) => carries(plan, service));

/**
 * The services that play it now for whoever has a plan with them. A match plays in the partner's app, which needs no id of
 * a title, and is sold before it starts. The first match tells who shows a tournament; a match has none, or an empty list of
 * them. A service that is no longer sold is among them: it plays on for whoever has it.
 */
function showingsForPlans(event: Watchable, now?: number): WhereToWatchEntry[] {
  const { content_type, matches } = event;
  if (content_type !== 'sport') return partnerShowings(event, now);
  const hasMatches = matches && (matches.length > 0 || isTournament(event));
  return (hasMatches ? matches[0] : event)?.where_to_watch ?? [];
}

/** Live sports need the sports partner in the plan besides the service that shows them. */
const brings = (plan: Plan, { content_type }: Watchable, { provider }: WhereToWatchEntry): boolean =>
  carries(plan, provider) && (content_type !== 'sport' || carries(plan, { _id: SPORTS_PARTNER_PROVIDER_ID }));

/** Whether whoever buys the plan can watch it. */
export const planPlays = (plan: Plan, event: Watchable, now?: number): boolean =>
  showingsForPlans(event, now).some((showing) => isOpen(showing) && brings(plan, event, showing));

/** Whether the record says that plans can play it now. Lists leave that out at times. */
export const isForPlans = (event: Watchable, now?: number): boolean =>
  showingsForPlans(event, now).length > 0;

/**
 * Whether a card may sell plans for it. Otherwise it leads to the title's own page, which knows whether a plan plays it,
 * and names whoever shows it free.
 */
export const maySell = (event: Watchable, now?: number): boolean =>
  showingsForPlans(event, now).some(isOpen) && !isFree(event, now);

/** Whether somebody who has the first plan gains services with the other one, and loses none. */
const addsTo = (present: Plan, other: Plan): boolean =>
  !!present.providers?.length && hasAllOf(present, other) && !hasAllOf(other, present);

/** In a sale, a plan with all of the present one and more can cost less than somebody has paid for that. */
export const isBigger = (plan: SubscriptionPlan, present: UserSubscription = {}): boolean =>
  priceOf(plan) > (present.price ?? 0) || addsTo(present, plan);

/** The App Store starts a smaller plan only when the present one has run out. */
const startsAtOnce = (plan: SubscriptionPlan, present?: UserSubscription): boolean =>
  platformName() === 'android' || isBigger(plan, present);

/** The plan for whose end it would wait. Of several good ones, any can be the one that the App Store has sold. */
export const planToWaitFor = (
  plan: SubscriptionPlan,
  own: readonly UserSubscription[],
): UserSubscription | undefined =>
  goodPlans(own).find((present) => !present.isOverdue && !startsAtOnce(plan, present));

export const startsBeside = (plan: SubscriptionPlan, own: readonly UserSubscription[]): boolean =>
  !planToWaitFor(plan, own);

/**
 * The plans that somebody with these good ones can buy, if `isWanted` says yes to them: the cheapest first, and of two at
 * one price the later one.
 */
const plansFor = (
  good: readonly UserSubscription[],
  catalogue: readonly SubscriptionPlan[],
  isWanted: (plan: SubscriptionPlan) => boolean,
) =>
  catalogue
    .filter((plan) => !isFreePack(plan) && !good.some((own) => isSamePlan(own, plan)))
    .filter((plan) => startsBeside(plan, good) && isWanted(plan))
    .reverse()
    .sort((one, other) => priceOf(one) - priceOf(other));

/** The plans to buy for a service, whatever it shows. */
export const plansWith = (
  service: ProviderRecord,
  catalogue: readonly SubscriptionPlan[],
  own: readonly UserSubscription[] = [],
) => plansFor(goodPlans(own), catalogue, (plan) => carries(plan, service));

export type WaysToWatch = {
  /**
   * With which service it is played: one in the person's plan, or else one that can be bought. Missing when no plan plays
   * it, or not yet. Until the plans on sale are known, a title that a partner has named for them counts as played.
   */
  showing?: WhereToWatchEntry;
  /** The person's plan plays it. */
  isInPlan: boolean;
  /** The plans on sale that would, the cheapest first. */
  plansToBuy: SubscriptionPlan[];
  /** One of them would replace a plan that the person pays for. */
  isUpgrade: boolean;
};

export function waysToWatch(
  event: Watchable,
  plans: readonly UserSubscription[],
  catalogue?: readonly SubscriptionPlan[],
  now?: number,
  showings = showingsForPlans(event, now),
): WaysToWatch {
  const sold = showings.filter(isOpen);
  const shownIn = (plan: Plan, among = [...sold, ...showings]) =>
    among.find((showing) => brings(plan, event, showing));
  const good = goodPlans(plans, now);
  const own = good.find((plan) => shownIn(plan)) ?? good[0];
  const inPlan = own && shownIn(own);
  const plansToBuy = plansFor(good, catalogue ?? [], (plan) => !!shownIn(plan, sold));
  const toBuy = sold.find((showing) => plansToBuy.some((plan) => brings(plan, event, showing)));
  const expected = catalogue ? undefined : sold.find(({ partner_title_id }) => partner_title_id);
  return {
    showing: inPlan ?? toBuy ?? expected,
    isInPlan: !!inPlan,
    plansToBuy,
    isUpgrade: !!own && !inPlan && !isFreePack(own),
  };
}

/**
 * What a card says. Where its record does not tell whether a plan plays the title, the names of the services have to do,
 * and a press leads to the title's page in place of selling a plan.
 */
export const waysOnCard: typeof waysToWatch = (title, plans, catalogue, now) =>
  waysToWatch(title, plans, catalogue, now, isForPlans(title, now) ? undefined : title.where_to_watch);

/** The same for somebody whose plan is not known yet: it is taken to play everything that plans play. */
export const withAwaitedPlan = (ways: WaysToWatch): WaysToWatch =>
  ways.showing ? { ...ways, isInPlan: true } : ways;
