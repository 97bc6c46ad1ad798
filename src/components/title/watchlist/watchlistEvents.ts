import { reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getEventNameForAction, getTitleEventLabel } from '@/utils/title/titleEvents';
import { formatMatchScore } from '@/utils/title/titleFacts';

/** Where the button is. `timeSection` is a week of the streaming calendar, such as "Releasing this week". */
export type WatchlistButtonLocation = { routeName: string; section?: string; timeSection?: string };

const withSection = (page: string, section?: string) => (section ? `${page}/${section}` : page);

export function getEventPageName({ routeName, section, timeSection }: WatchlistButtonLocation): string {
  switch (routeName) {
    case 'ForYou':
      return 'recommendationsforyou';
    case 'HomeScreen':
      return withSection('home', section);
    case 'MovieDetail':
      return withSection('moviedetail', section);
    case 'CastDetail':
      return withSection('CastDetail', section);
    case 'New':
      return `/streaming_calendar/${timeSection}`;
    case 'IntermediateScreen':
      return section === 'calendar' ? `intermediate/streaming_calendar/${timeSection}` : routeName;
    default:
      return routeName;
  }
}

/** Returns the page's name for the recommendation engine: underscores replace spaces and the first slash. */
export const toRecommendationEventLocation = (eventPageName: string) =>
  eventPageName.replace('/', '_').replaceAll(' ', '_');

export const getAddToWatchlistEventName = (title: TitleRecord) =>
  title.content_type ? getEventNameForAction(title, 'addtowatchlist') : 'sport_addtowatchlist';

export function reportAddToWatchlist(title: TitleRecord, buttonLocation: WatchlistButtonLocation): void {
  const eventName = getAddToWatchlistEventName(title);
  const eventPageName = getEventPageName(buttonLocation);
  const params = {
    eventAction: eventPageName,
    eventLabel: getTitleEventLabel(title),
    eventValue: formatMatchScore(title.match_score),
  };
  analyticsTracker.track(eventName, params);
  analyticsTracker.trackMoEngageEvents(eventName, params);
  reportTitleEventToRecommender(eventName, title, buttonLocation.routeName, {
    title_name: title.name,
    title_id: title._id,
    event_location: toRecommendationEventLocation(eventPageName),
  });
}
