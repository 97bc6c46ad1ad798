import type { HomeWidgetProps } from './HomeWidget';

export function NewsWidget(_props: HomeWidgetProps) {
  return null;
}
