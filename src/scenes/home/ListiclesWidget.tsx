import { EditorialWidget } from './EditorialWidget';
import type { HomeWidgetProps } from './HomeWidget';

export const ListiclesWidget = ({ title, section }: Pick<HomeWidgetProps, 'title' | 'section'>) => (
  <EditorialWidget {...{ title, section }} contentType="listicles" source="Listicles" />
);
