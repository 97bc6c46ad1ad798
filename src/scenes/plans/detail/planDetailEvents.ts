import { logREAnalytics } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { ProviderRecord, SubscriptionPlan } from '@/constants/records';

const EVENT = 'plan_detail_page_activity';

export const reportSmallPrintClick = (
  eventAction: 't&c_click' | 'faq_click',
  { name, plan_code }: SubscriptionPlan,
) => analyticsTracker.track(EVENT, { eventAction, eventLabel: name, eventValue: plan_code });

export function reportPlanServiceClick({ name }: ProviderRecord, plan: SubscriptionPlan): void {
  const eventAction = 'provider_logo_click';
  const eventLabel = `${name ?? ''}/${plan.name ?? ''}`;
  analyticsTracker.track(EVENT, { eventAction, eventLabel, eventValue: plan.plan_code });
  logREAnalytics(EVENT, {
    event_category: EVENT,
    event_action: eventAction,
    event_label: eventLabel,
    event_value: plan.product_id,
    formatted_id: plan.product_id,
    page_name: 'SubscriptionPlanDetail',
  });
}
