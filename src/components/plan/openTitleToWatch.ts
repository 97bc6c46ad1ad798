import { waysToWatch } from '@/account/plans/watching';
import { openSport } from '@/components/title/openSport';
import type { TitleToWatch } from '@/constants/pageParams';
import type { UserSubscription } from '@/constants/records';
import type { AppNavigation } from '@/utils/appNavigation';
import { titleDetailParams } from '@/utils/title/titleDetailParams';

/** Whether one of the user's plans includes what they came for. */
export const isTitleToWatchInPlans = (
  { movieOrShowData: title }: TitleToWatch,
  plans: UserSubscription[],
): boolean => !!title && waysToWatch(title, plans).isInPlan;

/**
 * Ends the way to a plan: opens the title or match that the user came for, with Premium below it. `service` is the one
 * that the title had been opened for. Returns whether they came for anything.
 */
export function openTitleToWatch(
  navigation: AppNavigation,
  { movieOrShowData: title, navigateBackToDetails }: TitleToWatch,
  service?: string | null,
): boolean {
  navigation.resetTo('MainStack', { screen: 'Premium' });
  if (!title || !navigateBackToDetails) return false;
  if (title.content_type === 'sport') {
    openSport({ push: navigation.navigateFromAnywhere }, title);
    return true;
  }
  const page = titleDetailParams(title, 'Home');
  const isOffered = title.where_to_watch?.some(
    ({ provider }) => service && (provider?.id === service || provider?._id === service),
  );
  navigation.navigateFromAnywhere('MovieDetail', isOffered ? { ...page, providerId: service } : page);
  return true;
}
