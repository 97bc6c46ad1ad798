import { getPlanCoverage } from '@/account/plans/planCoverage';
import { openSportsRecord } from '@/components/title/openSportsRecord';
import type { TitleToWatchParams } from '@/constants/pageParams';
import type { UserSubscription } from '@/constants/records';
import type { AppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';

/** Whether one of the user's plans includes the title or match that they want to watch. */
export const hasPlanForTitle = (
  { movieOrShowData: title }: TitleToWatchParams,
  plans: UserSubscription[],
): boolean => !!title && getPlanCoverage(title, plans).isInUserPlan;

/**
 * Opens Premium, and on top of it the title or match that the user wanted a plan for. Passes `serviceId` on to the
 * title's page if that service has the title. Returns whether a title or match was opened.
 */
export function openTitleToWatch(
  navigation: AppNavigation,
  { movieOrShowData: title, navigateBackToDetails }: TitleToWatchParams,
  serviceId?: string | null,
): boolean {
  // This closes the current page. After that, only `navigateFromAnywhere` still works.
  navigation.resetTo('MainStack', { screen: 'Premium' });
  if (!title || !navigateBackToDetails) return false;
  if (title.content_type === 'sport') {
    openSportsRecord({ push: navigation.navigateFromAnywhere }, title);
    return true;
  }
  const pageParams = getTitleDetailParams(title, 'Home');
  const isOnService = title.where_to_watch?.some(
    ({ provider }) => serviceId && (provider?.id === serviceId || provider?._id === serviceId),
  );
  navigation.navigateFromAnywhere(
    'MovieDetail',
    isOnService ? { ...pageParams, providerId: serviceId } : pageParams,
  );
  return true;
}
