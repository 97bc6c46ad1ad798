import { reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportServiceClick } from '@/components/service/reportServiceClick';
import type { TitleRecord } from '@/constants/records';
import { getTitleClickParams } from '@/utils/title/titleEvents';
import { getTitleId } from '@/utils/title/titleFacts';
import type { CardRecord } from './widgetCards';

type ListLocation = {
  pageName: string;
  heading: string;
  /** Such as "/premium/Top Picks/seeall". */
  listPath: string;
};

export function reportTitleClick(title: TitleRecord, { pageName, heading, listPath }: ListLocation): void {
  // Everything else, such as documentaries, is reported as a show.
  const event = title.content_type === 'movie' ? 'movie_click' : 'show_click';
  analyticsTracker.track(event, {
    ...getTitleClickParams(title),
    eventValue: '',
    previous_page_data: listPath,
  });
  reportTitleEventToRecommender(event, title, pageName, {
    title_name: title.name,
    title_id: getTitleId(title),
    event_location: `${pageName}_${heading.toLowerCase().replaceAll(' ', '_')}`,
  });
}

// Services from the catalogue have their name in `provider`, and others in `name`, so the event has a field for each.
export const reportServiceCardClick = (service: CardRecord, heading: string) =>
  reportServiceClick({
    provider_name: `/${service.name ?? ''}/`,
    event_location: `/premium/${heading}/`,
    title_name: service.provider ?? '',
    title_id: service.id ?? '',
  });
