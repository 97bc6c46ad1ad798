import { getCurrentClientId } from '@/account/currentUser';
import { getLoadedPlans } from '@/account/plans/userPlans';
import { findFreePacks } from '@/account/purchase/planSwitch';
import type { TitleToWatchParams } from '@/constants/pageParams';
import type { ProviderRecord, SubscriptionPlan, TitleRecord } from '@/constants/records';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import type { AppNavigation } from '@/utils/appNavigation';

type Navigation = Pick<AppNavigation, 'push'>;

/** Returns page parameters that bring users back to a title or match after they buy a plan for it. */
export const createReturnParams = (title: TitleRecord): TitleToWatchParams => ({
  movieOrShowData: title,
  movieORShowSeoURL: title.seo_url,
  navigateBackToDetails: true,
});

/** Picks the parameters of `createReturnParams` from those of a page, to pass them on to the next page. */
export const pickReturnParams = ({
  movieOrShowData,
  movieORShowSeoURL,
  navigateBackToDetails,
}: TitleToWatchParams): TitleToWatchParams => ({ movieOrShowData, movieORShowSeoURL, navigateBackToDetails });

/** Opens the plans that include the title or match. If none is given, opens all plans. */
export const openPlansForTitle = (navigation: Navigation, title?: TitleRecord): void =>
  navigation.push(
    'SubscriptionPlanPage',
    title && { source: 'MovieDetailsPage', filter: true, ...createReturnParams(title) },
  );

/**
 * Opens all plans, even if only some of them include what the user wants to watch. If the list is already open, goes
 * back to it.
 */
export const openAllPlans = (
  navigation: Pick<AppNavigation, 'navigate'>,
  pageParams: TitleToWatchParams,
): void =>
  navigation.navigate(
    'SubscriptionPlanPage',
    pageParams.movieOrShowData && { source: 'MovieDetailsPage', ...pickReturnParams(pageParams) },
  );

/** Opens a plan's page. `title` is what the user wants to watch with it, if anything. */
export const openPlan = (navigation: Navigation, plan: SubscriptionPlan, title?: TitleRecord): void =>
  navigation.push('SubscriptionPlanDetail', { item: plan, ...(title && createReturnParams(title)) });

/**
 * Opens the plans that include the title or match. If there is only one paid plan, and no free pack, opens that plan
 * directly.
 */
export function openPlanOrPlansForTitle(
  navigation: Navigation,
  paidPlans: readonly SubscriptionPlan[],
  title: TitleRecord,
): void {
  const freePacks = findFreePacks(
    title,
    getLoadedPlans(getCurrentClientId()),
    getPlansOnSale(store.getState()),
  );
  if (paidPlans.length === 1 && freePacks.length === 0) openPlan(navigation, paidPlans[0], title);
  else openPlansForTitle(navigation, title);
}

/** Offers a subscriber the upgrades that include the title or match. If none is given, offers all upgrades. */
export const openUpgradesForTitle = (navigation: Navigation, title?: TitleRecord): void =>
  navigation.push('MySubscription', title && createReturnParams(title));

/** Offers a subscriber the upgrades that include a service. */
export const openUpgradesForService = (
  navigation: Navigation,
  service: ProviderRecord | undefined,
  pageParams: TitleToWatchParams,
): void => navigation.push('MySubscription', { partnerDetails: service, ...pickReturnParams(pageParams) });
