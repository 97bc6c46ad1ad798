import type { HomeWidgetProps } from './HomeWidget';

export function ReviewsWidget(_props: HomeWidgetProps) {
  return null;
}
