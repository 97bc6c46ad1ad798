import { EditorialWidget } from './EditorialWidget';
import type { HomeWidgetProps } from '@/scenes/home/HomeWidget';

export const InterviewsWidget = ({ title, section }: Pick<HomeWidgetProps, 'title' | 'section'>) => (
  <EditorialWidget {...{ title, section }} contentType="interview" source="Interviews" />
);
