import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import type { DeepLinkParams, ParamsOf } from '@/constants/pageParams';
import { planOfLink } from '@/scenes/plans/list/planLink';
import { appNavigation } from '@/utils/appNavigation';
import { linkArrived } from '@/utils/linkArrival';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import type { LinkStep } from './linkStep';

type OpenPage = { name: string; params?: object };

/** The page of a plan that is in front already only needs the coupon of a link to this plan. */
function planWithCoupon(front: OpenPage, step: LinkStep): ParamsOf<'SubscriptionPlanDetail'> | undefined {
  if (front.name !== 'SubscriptionPlanDetail' || step.type !== 'openPage') return undefined;
  const linked = step.name === 'SubscriptionPlanPage' && planOfLink((step.params as DeepLinkParams).seoUrl);
  const page: ParamsOf<'SubscriptionPlanDetail'> = { ...front.params };
  if (!linked || linked.planCode !== page.item?.plan_code) return undefined;
  return { ...page, couponToApplyFromNotif: linked.coupon };
}

export function takeLinkStep(step: LinkStep, navigation: NavigationProp<ParamListBase>): void {
  linkArrived();
  const { openOver } = appNavigation(navigation);
  const { routes, index } = navigation.getState();
  const plan = planWithCoupon(routes[index], step);
  if (plan) return openOver('SubscriptionPlanDetail', plan);
  if (step.type === 'openPage') return openOver(step.name, step.params);
  // Whoever closes the web page is back where they were. That must not be the start.
  if (routes[index].name === 'SplashScreen') openOver('MainStack', { screen: 'Premium' });
  void openInAppBrowser(step.address);
}
