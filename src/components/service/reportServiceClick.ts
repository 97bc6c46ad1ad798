import { reportEventWithPreferences } from '@/account/recommendationEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';

const PROVIDER_CLICK = 'provider_click';

const providerClickEvent = (eventAction: string, eventLabel: string, eventValue = '') =>
  analyticsTracker.track(PROVIDER_CLICK, {
    eventAction,
    eventLabel,
    eventValue,
  });

type ServiceClick = { provider_name: string; event_location: string; title_name: string; title_id: string };

/** Reports to analytics and to the recommendation engine that the user opened a streaming service. */
export function reportServiceClick(click: ServiceClick): void {
  providerClickEvent(click.provider_name, click.event_location);
  // The event was designed for titles, so `title_name` and `title_id` contain the service's name and ID.
  reportEventWithPreferences(PROVIDER_CLICK, {
    name: '',
    formatted_id: getFormattedMovieId({}),
    page_name: 'search',
    content_type: '',
    ...click,
  });
}
