import { currentClientId } from '@/account/currentUser';
import { knownPlansOf } from '@/account/plans/ownPlans';
import { freePacksFor } from '@/account/purchase/planExchange';
import type { WantedTitle } from '@/constants/pageParams';
import type { ProviderRecord, SubscriptionPlan, TitleRecord } from '@/constants/records';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import type { AppNavigation } from '@/utils/appNavigation';

type Navigation = Pick<AppNavigation, 'push'>;

/** Whoever buys a plan for a title or match comes back to it. */
export const wanted = (title: TitleRecord): WantedTitle => ({
  movieOrShowData: title,
  movieORShowSeoURL: title.seo_url,
  navigateBackToDetails: true,
});

/** What somebody wants to watch, out of the parameters of a page on the way there. */
export const wantedIn = ({
  movieOrShowData,
  movieORShowSeoURL,
  navigateBackToDetails,
}: WantedTitle): WantedTitle => ({ movieOrShowData, movieORShowSeoURL, navigateBackToDetails });

/** All plans, or those that somebody can watch the title or match with. */
export const openPlans = (navigation: Navigation, title?: TitleRecord): void =>
  navigation.push(
    'SubscriptionPlanPage',
    title && { source: 'MovieDetailsPage', filter: true, ...wanted(title) },
  );

/** All plans, for somebody who has seen some of them. Where the list is open already, this leads back to it. */
export const openAllPlans = (navigation: Pick<AppNavigation, 'navigate'>, way: WantedTitle): void =>
  navigation.navigate(
    'SubscriptionPlanPage',
    way.movieOrShowData && { source: 'MovieDetailsPage', ...wantedIn(way) },
  );

/** The page of a plan, for somebody who may have come for a title or match. */
export const openPlan = (navigation: Navigation, plan: SubscriptionPlan, title?: TitleRecord): void =>
  navigation.push('SubscriptionPlanDetail', { item: plan, ...(title && wanted(title)) });

/**
 * Leads to the plans that play the title or match. Where there is only one, nobody has to choose. A free pack is one, too,
 * for whoever can still have it.
 */
export function openChoice(
  navigation: Navigation,
  plans: readonly SubscriptionPlan[],
  title: TitleRecord,
): void {
  const free = freePacksFor(title, knownPlansOf(currentClientId()), getPlansOnSale(store.getState()));
  if (plans.length === 1 && free.length === 0) openPlan(navigation, plans[0], title);
  else openPlans(navigation, title);
}

/** Offers bigger plans to somebody who has one: those that play the title or match that they have come from, if any. */
export const openUpgrade = (navigation: Navigation, title?: TitleRecord): void =>
  navigation.push('MySubscription', title && wanted(title));

/** The same for everything that a service shows. */
export const openUpgradeFor = (
  navigation: Navigation,
  service: ProviderRecord | undefined,
  way: WantedTitle,
): void => navigation.push('MySubscription', { partnerDetails: service, ...wantedIn(way) });
