import type { HomeWidgetProps } from './HomeWidget';

export function HomeRowChooser(_props: HomeWidgetProps) {
  return null;
}
