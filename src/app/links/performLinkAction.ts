import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { planCovers } from '@/account/plans/planCoverage';
import { createReturnParams, pickReturnParams } from '@/components/plan/openPlan';
import { getCurrentTitle } from '@/components/plan/currentTitle';
import type { DeepLinkParams, ParamsOf, TitleToWatchParams } from '@/constants/pageParams';
import { parsePlanLink } from '@/scenes/plans/list/planLink';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { createAppNavigation } from '@/utils/appNavigation';
import { notifyIncomingLink } from '@/utils/incomingLink';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import type { LinkAction } from './linkAction';

type CurrentPage = { name: string; params?: object };

/**
 * If a plan's page is already open, a link to a plan skips the plan list. Returns the params for the linked plan's
 * page. If the open page already shows that plan, only the coupon changes.
 */
function getLinkedPlanParams(
  currentPage: CurrentPage,
  action: LinkAction,
): ParamsOf<'SubscriptionPlanDetail'> | undefined {
  if (currentPage.name !== 'SubscriptionPlanDetail' || action.type !== 'openPage') return undefined;
  const linkedPlan =
    action.name === 'SubscriptionPlanPage' && parsePlanLink((action.params as DeepLinkParams).seoUrl);
  if (!linkedPlan) return undefined;
  const { planCode, coupon: couponToApplyFromNotif } = linkedPlan;
  const pageParams: ParamsOf<'SubscriptionPlanDetail'> = { ...currentPage.params };
  if (planCode === pageParams.item?.plan_code) return { ...pageParams, couponToApplyFromNotif };
  const item = getPlansOnSale(store.getState()).find(({ plan_code }) => plan_code === planCode);
  return item && { ...pickReturnParams(pageParams), item, couponToApplyFromNotif };
}

/** When a link opens the plans page, returns the params that tell it which title the user wants to watch. */
function getTitleToWatchParams(
  { name, params }: CurrentPage,
  { seoUrl }: DeepLinkParams = {},
): object | undefined {
  if (name === 'SubscriptionPlanPage') return params;
  const { movieOrShowData, navigateBackToDetails }: TitleToWatchParams = params ?? {};
  const title = navigateBackToDetails ? movieOrShowData : getCurrentTitle();
  if (!title) return undefined;
  const linkedPlan = parsePlanLink(seoUrl);
  const plans = getPlansOnSale(store.getState()).filter(
    (plan) => !linkedPlan || linkedPlan.planCode === plan.plan_code,
  );
  return plans.some((plan) => planCovers(plan, title))
    ? { source: 'MovieDetailsPage', ...createReturnParams(title) }
    : undefined;
}

export function performLinkAction(action: LinkAction, navigation: NavigationProp<ParamListBase>): void {
  notifyIncomingLink();
  const { openFromLink } = createAppNavigation(navigation);
  const { routes, index } = navigation.getState();
  const planParams = getLinkedPlanParams(routes[index], action);
  if (planParams) return openFromLink('SubscriptionPlanDetail', planParams);
  if (action.type === 'openPage') {
    const titleParams =
      action.name === 'SubscriptionPlanPage' &&
      getTitleToWatchParams(routes[index], action.params as DeepLinkParams);
    return openFromLink(action.name, { ...titleParams, ...action.params });
  }
  // Closing the web page leads back to the page underneath, which must not be the splash screen.
  if (routes[index].name === 'SplashScreen') openFromLink('MainStack', { screen: 'Premium' });
  void openInAppBrowser(action.url);
}
