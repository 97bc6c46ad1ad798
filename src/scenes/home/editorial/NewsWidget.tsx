import { EditorialWidget } from './EditorialWidget';
import type { HomeWidgetProps } from '@/scenes/home/homeWidgetProps';

type NewsWidgetProps = Pick<HomeWidgetProps, 'title' | 'section' | 'is_language_specific'>;

/** News, quizzes and podcasts, which are all kept as news. */
export const NewsWidget = ({ title, section, is_language_specific }: NewsWidgetProps) => (
  <EditorialWidget {...{ title, section, is_language_specific }} contentType="news" source="News" />
);
