import { EditorialWidget } from './EditorialWidget';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';

export const ListiclesWidget = ({ title, section }: Pick<HomeWidgetProps, 'title' | 'section'>) => (
  <EditorialWidget {...{ title, section }} contentType="listicles" source="Listicles" />
);
