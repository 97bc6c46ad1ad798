import type { HomeWidgetProps } from './HomeWidget';

export function SubscriptionPlansWidget(_props: HomeWidgetProps) {
  return null;
}
