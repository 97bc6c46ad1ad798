import { pickReturnParams } from '@/components/plan/openPlan';
import { reportPlanChoice } from '@/components/plan/reportPlanChoice';
import type { SubscriptionPlan } from '@/constants/records';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';

const CHOICE = { journeyPage: 'premium_plans_page', pageName: 'SubscriptionPlanPage', action: 'plan_click' };

/** Opens the page of a plan. */
export function usePlanPress() {
  const navigation = useAppNavigation();
  const visit = usePageParams<'SubscriptionPlanPage'>();

  return (plan: SubscriptionPlan) => {
    reportPlanChoice(plan, CHOICE);
    navigation.push('SubscriptionPlanDetail', {
      item: plan,
      ...(visit.source === 'MovieDetailsPage' && pickReturnParams(visit)),
    });
  };
}
