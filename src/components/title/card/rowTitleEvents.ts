import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { getTitleClickParams, getEventNameForAction } from '@/utils/title/titleEvents';
import { getPrimaryLanguage } from '@/utils/title/titleFacts';
import { joinWithSlashes } from '@/utils/text';
import { logTitleClick } from '../logTitleClick';
import { reportSportsRecordOpened } from '../openSportsRecord';

export type RowLocation = { widgetName: string; pageName: string; routeName: string; fromSeeAll: boolean };

const RECOMMENDED_WIDGET = 'Recommended For You';

const isSeeAllRoute = ({ routeName }: RowLocation) => routeName === 'SeeAll';

export const reportRowSportsRecordClick = (record: TitleRecord, location: RowLocation) =>
  reportSportsRecordOpened(record, `/home/${location.widgetName}${isSeeAllRoute(location) ? '/seeall' : ''}`);

/** Reports a tap on a card that opens a trailer, the quick view or a short film. */
export function reportWatchWidgetClick(
  title: TitleRecord,
  { widgetName, routeName, fromSeeAll }: RowLocation,
): void {
  // Analytics counts taps on free shows as impressions.
  if (widgetName === 'Free Shows') {
    analyticsTracker.track('widget_impression', {
      eventCategory: 'Home/widget_impression',
      eventAction: 'Home/Free Shows',
      eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), title.release_year, title._id),
      eventValue: `${title.name ?? ''}/${title._id ?? ''}`,
    });
    return;
  }
  const listType = fromSeeAll ? 'see-all' : 'widget';
  analyticsTracker.track('watch_widget_click', {
    eventCategory: 'Home/watch_widget_click',
    eventAction: `${routeName}/${widgetName}/${listType}`,
    eventLabel: `/${listType}`,
    eventValue: '',
  });
}

function getPreviousPage(location: RowLocation): string {
  const { widgetName, routeName } = location;
  if (isSeeAllRoute(location)) return `/home/${widgetName}/seeall`;
  if (routeName !== 'HomeScreen') return `/${widgetName}/${routeName.toLowerCase()}/${widgetName}`;
  if (widgetName !== RECOMMENDED_WIDGET) return `/home/${widgetName}`;
  return `/home/${RECOMMENDED_WIDGET}//${getOnboardingData(store.getState()).languages.onBoardingType ?? ''}`;
}

function getClickEventLocation(location: RowLocation): string {
  const prefix = isSeeAllRoute(location)
    ? `${location.pageName && 'homeScreen'}_seeall_`
    : `${location.routeName.toLowerCase()}_`;
  return prefix + location.widgetName.toLowerCase().replaceAll(' ', '_');
}

export function reportRowTitleClick(title: TitleRecord, location: RowLocation): void {
  if (title.primary_language) {
    logTitleClick('movie_click', title, {
      pageName: location.routeName,
      location: getClickEventLocation(location),
    });
  }
  analyticsTracker.track(getEventNameForAction(title, 'click', { filmKinds: ['movie', 'short_film'] }), {
    ...getTitleClickParams(title),
    eventValue: '',
    previous_page_data: getPreviousPage(location),
  });
}

const APPSFLYER_CLICK_EVENTS: Record<string, string> = {
  'New Releases': 'new_release_clicked',
  'Free for all': 'free_title_clicked',
};

export function reportWidgetSpecificClick(title: TitleRecord, widgetName: string): void {
  if (widgetName === RECOMMENDED_WIDGET) {
    const screenClass = title.content_type === 'movie' ? '/moviedetails' : '/showdetails';
    void analyticsTracker.screenView(`${screenClass}/${RECOMMENDED_WIDGET}`, screenClass);
  }
  const event = Object.hasOwn(APPSFLYER_CLICK_EVENTS, widgetName) && APPSFLYER_CLICK_EVENTS[widgetName];
  if (event) analyticsTracker.trackAppsFlyerEvents(event);
}
