import type { HomeWidgetProps } from './HomeWidget';

export function StreamingServicesWidget(_props: HomeWidgetProps) {
  return null;
}
