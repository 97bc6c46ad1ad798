import type { HomeWidgetProps } from './HomeWidget';

export function FeaturedCarousel(_props: HomeWidgetProps) {
  return null;
}
