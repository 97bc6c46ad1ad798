import {
  findActivePlan,
  hasSubscriberWatchOption,
  getPlanCoverage,
  assumeCoveredByUserPlan,
} from '@/account/plans/planCoverage';
import type { SubscriptionPlan, TitleRecord, UserSubscription, WhereToWatchEntry } from '@/constants/records';
import { findActivePartnerOption } from '@/utils/title/watchOptions';

/** The user's plans and those on sale. They decide whether a title plays, and what the Play button offers. */
export type PlanContext = {
  /** Whether the user has a guest account from an App Store purchase. It can't play titles, even with a plan. */
  isGuestAccount: boolean;
  plans: UserSubscription[];
  /** Until the user's plan has loaded, the app doesn't offer another one, and Play asks the user to retry. */
  isPlanStillLoading?: boolean;
  /** All plans on sale, in the order of the catalogue. Undefined until loaded. */
  plansOnSale?: SubscriptionPlan[];
};

/** What the Play button's offer is based on. */
export type Playability = {
  /** The service that plays the title. Undefined until known, and if no plan includes the title. */
  watchOption?: WhereToWatchEntry;
  /** Whether the user's plan includes the title. Null until known, and for titles that plans can't cover. */
  access: 'inPlan' | 'needsPlan' | 'needsUpgrade' | null;
  /** The plans that the user can buy for the title, cheapest first. Null until known, and if plans can't cover it. */
  plansToBuy: SubscriptionPlan[] | null;
  /** Whether the partner requires a sign-in. Null until known, and for titles that plans can't cover. */
  needsSignIn: boolean | null;
};

/** Returns `watchOption` or, if it isn't set, the title's first watch option from an active partner. */
export const getPlayableWatchOption = ({
  watchOption,
  titleData,
}: Pick<Playability, 'watchOption'> & { titleData: TitleRecord }) =>
  watchOption ?? findActivePartnerOption(titleData);

function getCoverage(
  { plans, isPlanStillLoading, plansOnSale }: PlanContext,
  title: TitleRecord,
  now?: number,
) {
  const coverage = getPlanCoverage(title, plans, plansOnSale, now);
  return isPlanStillLoading ? assumeCoveredByUserPlan(coverage) : coverage;
}

/**
 * Whether to request the stream before the user taps Play. Guest accounts with a plan can't play it, but the response
 * tells the page to ask them to sign in.
 */
export const shouldPrefetchStream = (context: PlanContext, title: TitleRecord): boolean =>
  context.isGuestAccount
    ? !!findActivePlan(context.plans) || !!context.isPlanStillLoading
    : getCoverage(context, title).isInUserPlan;

export function resolvePlayability(title: TitleRecord, context: PlanContext, now?: number): Playability {
  if (!hasSubscriberWatchOption(title, now)) return { access: null, plansToBuy: null, needsSignIn: null };
  const { watchOption, isInUserPlan, plansToBuy, needsUpgrade } = getCoverage(context, title, now);
  // `needsSignIn` stays unknown until the partner responds.
  if (isInUserPlan) return { watchOption, access: 'inPlan', plansToBuy, needsSignIn: null };
  return { watchOption, access: needsUpgrade ? 'needsUpgrade' : 'needsPlan', plansToBuy, needsSignIn: false };
}
