import { logREAnalytics } from '@/account/recommendationEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { SubscriptionPlan } from '@/constants/records';

const EVENT_LOCATION = 'home_page_subs_plans_widget';

export function reportSeeAllPlansClick(page_name: string): void {
  const event = 'subscription_journey_started';
  reportSubscriptionStep(event, `${EVENT_LOCATION}_see_all`);
  const details = { event_category: event, event_action: 'see_all_click', formatted_id: '', page_name };
  logREAnalytics(event, details);
}

export function reportPlanClick(plan: SubscriptionPlan, page_name: string): void {
  const event = 'subscription_plan_selected';
  const eventLabel = String(plan.name ?? '');
  const eventValue = String(plan._id ?? '');
  reportSubscriptionStep(event, EVENT_LOCATION, { eventLabel, eventValue });
  const details = {
    event_category: event,
    event_action: 'card_click',
    event_label: eventLabel,
    event_value: eventValue,
    formatted_id: getFormattedMovieId({ id: plan.id, _id: plan._id }),
    page_name,
  };
  logREAnalytics(event, details);
}
