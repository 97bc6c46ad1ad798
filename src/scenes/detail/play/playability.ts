import {
  findActivePlan,
  hasWatchOptionForPlans,
  getPlanCoverage,
  assumeInPlan,
} from '@/account/plans/planCoverage';
import type { SubscriptionPlan, TitleRecord, UserSubscription, WhereToWatchEntry } from '@/constants/records';
import { findActivePartnerOption } from '@/utils/title/watchOptions';

/** What a user has and can buy. This decides whether a title plays, and what the Play button offers. */
export type PlanContext = {
  /** An account created by an App Store purchase. It has plans, but can't play anything. */
  isGuestAccount: boolean;
  plans: UserSubscription[];
  /** If true, the user isn't offered another plan, and Play asks them to retry. */
  hasUnloadedPlan?: boolean;
  /** All plans on sale, in the order of the catalogue. Undefined until loaded. */
  plansOnSale?: SubscriptionPlan[];
};

/** What the Play button's offer is based on. */
export type Playability = {
  /** The service that plays the title. Undefined until known, and if no plan includes the title. */
  watchOption?: WhereToWatchEntry;
  /** Whether the user's plan includes the title. Null until known, and for titles that plans can't cover. */
  access: 'inPlan' | 'needsPlan' | 'needsUpgrade' | null;
  /** The plans with the title that the user can buy, cheapest first. Null until known, and if plans can't cover it. */
  plansToBuy: SubscriptionPlan[] | null;
  /** Whether the partner requires a sign-in. Null until known, and for titles that plans can't cover. */
  needsSignIn: boolean | null;
};

/** Returns `watchOption` or, for example while the user's plans are loading, the first partner's. */
export const getPlayableWatchOption = ({
  watchOption,
  titleData,
}: Pick<Playability, 'watchOption'> & { titleData: TitleRecord }) =>
  watchOption ?? findActivePartnerOption(titleData);

function getCoverage({ plans, hasUnloadedPlan, plansOnSale }: PlanContext, title: TitleRecord, now?: number) {
  const coverage = getPlanCoverage(title, plans, plansOnSale, now);
  return hasUnloadedPlan ? assumeInPlan(coverage) : coverage;
}

/**
 * Whether to request the stream before the user taps Play. Guest accounts with a plan can't play it, but the response
 * tells the page to ask them to sign in.
 */
export const shouldPrefetchStream = (context: PlanContext, title: TitleRecord): boolean =>
  context.isGuestAccount
    ? !!findActivePlan(context.plans) || !!context.hasUnloadedPlan
    : getCoverage(context, title).isInUserPlan;

export function resolvePlayability(title: TitleRecord, context: PlanContext, now?: number): Playability {
  if (!hasWatchOptionForPlans(title, now)) return { access: null, plansToBuy: null, needsSignIn: null };
  const { watchOption, isInUserPlan, plansToBuy, needsUpgrade } = getCoverage(context, title, now);
  // The partner's response says whether the user has to sign in.
  if (isInUserPlan) return { watchOption, access: 'inPlan', plansToBuy, needsSignIn: null };
  return { watchOption, access: needsUpgrade ? 'needsUpgrade' : 'needsPlan', plansToBuy, needsSignIn: false };
}
