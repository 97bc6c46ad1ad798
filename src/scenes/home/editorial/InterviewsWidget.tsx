import { EditorialWidget } from './EditorialWidget';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';

export const InterviewsWidget = ({ title, section }: Pick<HomeWidgetProps, 'title' | 'section'>) => (
  <EditorialWidget {...{ title, section }} contentType="interview" source="Interviews" />
);
