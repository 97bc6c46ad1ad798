import { logEngineEvent, logTitleEvent } from '@/account/engineEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PROVIDER_CLICK, providerClickEvent } from '@/components/service/providerClick';
import type { TitleRecord } from '@/constants/records';
import { titleClickParams } from '@/utils/title/titleEvents';
import { titleId } from '@/utils/title/titleFacts';
import type { CardRecord } from './widgetCards';

export function reportTitle(title: TitleRecord, pageName: string, heading: string, place: string): void {
  const event = title.content_type === 'movie' ? 'movie_click' : 'show_click';
  analyticsTracker.track(event, {
    ...titleClickParams(title),
    eventValue: '',
    previous_page_data: place,
  });
  logTitleEvent(event, title, pageName, {
    title_name: title.name,
    title_id: titleId(title),
    event_location: `${pageName}_${heading.toLowerCase().replaceAll(' ', '_')}`,
  });
}

export function reportPartner(service: CardRecord, heading: string): void {
  const provider_name = `/${service.name ?? ''}/`;
  const event_location = `/premium/${heading}/`;
  providerClickEvent(provider_name, event_location);
  logEngineEvent(PROVIDER_CLICK, {
    name: '',
    formatted_id: getFormattedMovieId({}),
    page_name: 'search',
    content_type: '',
    title_name: service.provider ?? '',
    title_id: service.id ?? '',
    event_location,
    provider_name,
  });
}
