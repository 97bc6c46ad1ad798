import { pickReturnParams } from '@/components/plan/openPlan';
import { reportPlanChoice } from '@/components/plan/reportPlanChoice';
import type { SubscriptionPlan } from '@/constants/records';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';

const CHOICE_EVENT = {
  journeyPage: 'premium_plans_page',
  pageName: 'SubscriptionPlanPage',
  action: 'plan_click',
};

export function useOpenPlan() {
  const navigation = useAppNavigation();
  const params = usePageParams<'SubscriptionPlanPage'>();

  return (plan: SubscriptionPlan) => {
    reportPlanChoice(plan, CHOICE_EVENT);
    navigation.push('SubscriptionPlanDetail', {
      item: plan,
      ...(params.source === 'MovieDetailsPage' && pickReturnParams(params)),
    });
  };
}
