import type { HomeWidgetProps } from './HomeWidget';

export function ListiclesWidget(_props: HomeWidgetProps) {
  return null;
}
