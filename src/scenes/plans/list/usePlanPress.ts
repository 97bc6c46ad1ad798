import { signedInUserId } from '@/account/currentUser';
import { sendEngineEvent } from '@/analytics/sendEngineEvent';
import { trackSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { SubscriptionPlan } from '@/constants/records';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';

const SELECTED = 'subscription_plan_selected';

/** Opens the page of a plan once the choice has been reported. */
export function usePlanPress() {
  const navigation = useAppNavigation();
  const { source, movieOrShowData, movieORShowSeoURL, navigateBackToDetails } =
    usePageParams<'SubscriptionPlanPage'>();

  return async (plan: SubscriptionPlan) => {
    trackSubscriptionStep(SELECTED, 'premium_plans_page', {
      eventLabel: plan.name,
      eventValue: plan.plan_code,
    });
    await sendEngineEvent(
      SELECTED,
      {
        event_category: SELECTED,
        event_action: 'plan_click',
        event_label: plan.name,
        event_value: plan.product_id,
        formatted_id: plan.product_id,
        page_name: 'SubscriptionPlanPage',
      },
      signedInUserId(),
    );
    const title = source === 'MovieDetailsPage' && {
      movieOrShowData,
      movieORShowSeoURL,
      navigateBackToDetails,
    };
    navigation.navigate('SubscriptionPlanDetail', { item: plan, ...title });
  };
}
