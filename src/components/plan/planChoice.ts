import { logREAnalytics } from '@/account/engineEvents';
import { trackSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { SubscriptionPlan } from '@/constants/records';

const CHOSEN = 'subscription_plan_selected';

type Choice = {
  /** The page's name in the events of the subscription journey. */
  place: string;
  pageName: string;
  action: string;
  label?: string;
};

export function reportPlanChoice(plan: SubscriptionPlan, { place, pageName, action, label }: Choice): void {
  const eventLabel = label ?? plan.name ?? '';
  const product = plan.product_id ?? '';
  trackSubscriptionStep(CHOSEN, place, { eventLabel, eventValue: plan.plan_code ?? '' });
  logREAnalytics(CHOSEN, {
    event_category: CHOSEN,
    event_action: action,
    event_label: eventLabel,
    event_value: product,
    formatted_id: product,
    page_name: pageName,
  });
}
