import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { getTitleClickParams, getTitleEventName } from '@/utils/title/titleEvents';
import { getPrimaryLanguage } from '@/utils/title/titleFacts';
import { joinWithSlashes } from '@/utils/text';
import { logTitleClick } from '../logTitleClick';
import { reportSport } from '../openSport';

/** Where a row's card was tapped. */
export type RowLocation = { widgetName: string; pageName: string; routeName: string; fromSeeAll: boolean };

const RECOMMENDED = 'Recommended For You';

const isSeeAll = ({ routeName }: RowLocation) => routeName.toLowerCase() === 'seeall';

export const reportSportClick = (sport: TitleRecord, place: RowLocation) =>
  reportSport(sport, `/home/${place.widgetName}${isSeeAll(place) ? '/seeall' : ''}`);

/** Reports a tap in a widget with videos. */
export function reportWatchWidget(
  title: TitleRecord,
  { widgetName, routeName, fromSeeAll }: RowLocation,
): void {
  if (widgetName === 'Free Shows') {
    analyticsTracker.track('widget_impression', {
      eventCategory: 'Home/widget_impression',
      eventAction: 'Home/Free Shows',
      eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), title.release_year, title._id),
      eventValue: `${title.name ?? ''}/${title._id ?? ''}`,
    });
    return;
  }
  const list = fromSeeAll ? 'see-all' : 'widget';
  analyticsTracker.track('watch_widget_click', {
    eventCategory: 'Home/watch_widget_click',
    eventAction: `${routeName}/${widgetName}/${list}`,
    eventLabel: `/${list}`,
    eventValue: '',
  });
}

function previousPage({ widgetName, routeName }: RowLocation): string {
  if (routeName === 'SeeAll') return `/home/${widgetName}/seeall`;
  if (routeName !== 'HomeScreen') return `/${widgetName}/${routeName.toLowerCase()}/${widgetName}`;
  if (widgetName !== RECOMMENDED) return `/home/${widgetName}`;
  return `/home/${RECOMMENDED}//${getOnboardingData(store.getState()).languages.onBoardingType ?? ''}`;
}

function eventLocation(place: RowLocation): string {
  const page = isSeeAll(place)
    ? `${place.pageName && 'homeScreen'}_seeall_`
    : `${place.routeName.toLowerCase()}_`;
  return page + place.widgetName.toLowerCase().replaceAll(' ', '_');
}

export function reportTitleClick(title: TitleRecord, place: RowLocation): void {
  if (title.primary_language) {
    logTitleClick('movie_click', title, { pageName: place.routeName, location: eventLocation(place) });
  }
  analyticsTracker.track(getTitleEventName(title, 'click', ['movie', 'short_film']), {
    ...getTitleClickParams(title),
    eventValue: '',
    previous_page_data: previousPage(place),
  });
}

const APPSFLYER_CLICKS: Record<string, string> = {
  'New Releases': 'new_release_clicked',
  'Free for all': 'free_title_clicked',
};

/** Some widgets have their own events. */
export function reportWidgetClick(title: TitleRecord, widgetName: string): void {
  if (widgetName === RECOMMENDED) {
    const screenClass = title.content_type === 'movie' ? '/moviedetails' : '/showdetails';
    void analyticsTracker.screenView(`${screenClass}/${RECOMMENDED}`, screenClass);
  }
  const event = Object.hasOwn(APPSFLYER_CLICKS, widgetName) && APPSFLYER_CLICKS[widgetName];
  if (event) analyticsTracker.trackAppsFlyerEvents(event);
}
