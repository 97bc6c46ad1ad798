import type { HomeWidgetProps } from './HomeWidget';

export function PartnerProvidersWidget(_props: HomeWidgetProps) {
  return null;
}
