import type { HomeWidgetProps } from './HomeWidget';

export function InterviewsWidget(_props: HomeWidgetProps) {
  return null;
}
