import { logTitleEvent } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getTitleEventName, getTitleLabel } from '@/utils/title/titleEvents';
import { formatMatchScore } from '@/utils/title/titleFacts';

/** Where the button is: the route, the section of its page and the week of the streaming calendar. */
export type ButtonPlace = { routeName: string; section?: string; timeSection?: string };

const withSection = (page: string, section?: string) => (section ? `${page}/${section}` : page);

/** Returns a page's name in watchlist events. */
export function getEventPageName({ routeName, section, timeSection }: ButtonPlace): string {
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

/** The page's name for the recommendation engine, which has underscores for spaces and for the first slash. */
export const eventLocation = (naming: string) => naming.replace('/', '_').replaceAll(' ', '_');

export const getAddEventName = (title: TitleRecord) =>
  title.content_type ? getTitleEventName(title, 'addtowatchlist') : 'sport_addtowatchlist';

export function reportAddToWatchlist(title: TitleRecord, place: ButtonPlace): void {
  const name = getAddEventName(title);
  const naming = getEventPageName(place);
  const params = {
    eventAction: naming,
    eventLabel: getTitleLabel(title),
    eventValue: formatMatchScore(title.match_score),
  };
  analyticsTracker.track(name, params);
  analyticsTracker.trackMoEngageEvents(name, params);
  logTitleEvent(name, title, place.routeName, {
    title_name: title.name,
    title_id: title._id,
    event_location: eventLocation(naming),
  });
}
