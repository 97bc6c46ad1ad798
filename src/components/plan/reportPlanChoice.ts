import { logREAnalytics } from '@/account/recommendationEvents';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { SubscriptionPlan } from '@/constants/records';

const PLAN_SELECTED_EVENT = 'subscription_plan_selected';

type PlanChoiceEvent = {
  /** The page's name in the events of the subscription journey. */
  journeyPage: string;
  /** The page's name for the recommendation engine. */
  pageName: string;
  action: string;
  label?: string;
};

export function reportPlanChoice(
  plan: SubscriptionPlan,
  { journeyPage, pageName, action, label }: PlanChoiceEvent,
): void {
  const eventLabel = label ?? plan.name ?? '';
  const productId = plan.product_id ?? '';
  reportSubscriptionStep(PLAN_SELECTED_EVENT, journeyPage, { eventLabel, eventValue: plan.plan_code ?? '' });
  logREAnalytics(PLAN_SELECTED_EVENT, {
    event_category: PLAN_SELECTED_EVENT,
    event_action: action,
    event_label: eventLabel,
    event_value: productId,
    formatted_id: productId,
    page_name: pageName,
  });
}
