import type { SubscriptionPlan, TitleRecord } from '@/constants/records';
import type { AppNavigation } from '@/utils/appNavigation';
import { partnerShowing } from '@/utils/title/showings';

type Navigation = Pick<AppNavigation, 'push'>;

/** Whoever buys a plan for a title or match comes back to it. */
const wanted = (title: TitleRecord) => ({
  movieOrShowData: title,
  movieORShowSeoURL: title.seo_url,
  navigateBackToDetails: true,
});

/** All plans, or those that somebody can watch the title with. */
export const openPlans = (navigation: Navigation, title?: TitleRecord): void =>
  navigation.push(
    'SubscriptionPlanPage',
    title && {
      source: 'MovieDetailsPage',
      filter: true,
      filterProviderId: partnerShowing(title)?.provider?._id,
      ...wanted(title),
    },
  );

/** Opens the page of a plan. Without one to show, that page would be empty, and all plans have to do. */
export function openPlan(navigation: Navigation, plan: SubscriptionPlan | null, title?: TitleRecord): void {
  if (plan) navigation.push('SubscriptionPlanDetail', { item: plan, ...(title && wanted(title)) });
  else openPlans(navigation, title);
}

/** Offers bigger plans to somebody who has one: those that play the title or match that they have come from, if any. */
export const openUpgrade = (navigation: Navigation, title?: TitleRecord): void =>
  navigation.push('MySubscription', title && wanted(title));
