import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { planPlays } from '@/account/plans/watching';
import { wanted, wantedIn } from '@/components/plan/openPlan';
import { titleInFront } from '@/components/plan/titleInFront';
import type { DeepLinkParams, ParamsOf, WantedTitle } from '@/constants/pageParams';
import { planOfLink } from '@/scenes/plans/list/planLink';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { appNavigation } from '@/utils/appNavigation';
import { linkArrived } from '@/utils/linkArrival';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import type { LinkStep } from './linkStep';

type OpenPage = { name: string; params?: object };

/**
 * Returns the params for a link that leads from one plan's page straight to another plan, without a second plan list.
 * If it's the same plan, only the coupon changes.
 */
function linkedPlan(front: OpenPage, step: LinkStep): ParamsOf<'SubscriptionPlanDetail'> | undefined {
  if (front.name !== 'SubscriptionPlanDetail' || step.type !== 'openPage') return undefined;
  const linked = step.name === 'SubscriptionPlanPage' && planOfLink((step.params as DeepLinkParams).seoUrl);
  if (!linked) return undefined;
  const { planCode, coupon: couponToApplyFromNotif } = linked;
  const page: ParamsOf<'SubscriptionPlanDetail'> = { ...front.params };
  if (planCode === page.item?.plan_code) return { ...page, couponToApplyFromNotif };
  const item = getPlansOnSale(store.getState()).find(({ plan_code }) => plan_code === planCode);
  return item && { ...wantedIn(page), item, couponToApplyFromNotif };
}

/** Returns the params that tell the plans page of a link which title the user wants to watch. */
function wayFrom({ name, params }: OpenPage, { seoUrl }: DeepLinkParams = {}): object | undefined {
  if (name === 'SubscriptionPlanPage') return params;
  const { movieOrShowData, navigateBackToDetails }: WantedTitle = params ?? {};
  const title = navigateBackToDetails ? movieOrShowData : titleInFront();
  if (!title) return undefined;
  const linked = planOfLink(seoUrl);
  const plans = getPlansOnSale(store.getState()).filter(
    (plan) => !linked || linked.planCode === plan.plan_code,
  );
  return plans.some((plan) => planPlays(plan, title))
    ? { source: 'MovieDetailsPage', ...wanted(title) }
    : undefined;
}

export function takeLinkStep(step: LinkStep, navigation: NavigationProp<ParamListBase>): void {
  linkArrived();
  const { openOver } = appNavigation(navigation);
  const { routes, index } = navigation.getState();
  const plan = linkedPlan(routes[index], step);
  if (plan) return openOver('SubscriptionPlanDetail', plan);
  if (step.type === 'openPage') {
    const way = step.name === 'SubscriptionPlanPage' && wayFrom(routes[index], step.params as DeepLinkParams);
    return openOver(step.name, { ...way, ...step.params });
  }
  // Closing the web page leads back to the page below, which must not be the splash screen.
  if (routes[index].name === 'SplashScreen') openOver('MainStack', { screen: 'Premium' });
  void openInAppBrowser(step.address);
}
