import { countTitleClick } from '@/account/engagementCounter';
import { logEngineEvent, logTitleEvent } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { actions } from '@/context-store/actions';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { joinWithSlashes } from '@/utils/text';
import { titleClickParams, titleEventName, titleLabel } from '@/utils/title/titleEvents';
import { getPrimaryLanguage, formatMatchScore, titleId } from '@/utils/title/titleFacts';
import { getForYouPosition } from '@/store/forYouPosition';
import { reportSport } from '@/components/title/openSport';

/** The list in which something was pressed. */
type FeedLocation = { pageName: string; routeName: string; currentPage?: number };

const EXIT_EVENT = 'user_exit_foryou_page';

/** In feeds, short films and documentaries count as shows. */
const eventName = (title: TitleRecord, action: string) => titleEventName(title, action, ['movie']);

const titlePath = (title: TitleRecord) =>
  joinWithSlashes('', title.name, getPrimaryLanguage(title), title.release_year, titleId(title));

function reportWatchlistClick(title: TitleRecord): void {
  analyticsTracker.track(eventName(title, 'click'), {
    ...titleClickParams(title),
    eventValue: '',
    previous_page_data: '/user_profile',
  });
  analyticsTracker.track('title_click', { eventAction: '/watchlist', eventLabel: titlePath(title) });
}

async function reportForYouClick(title: TitleRecord, index: number, place: FeedLocation): Promise<void> {
  const { routeName, currentPage = 0 } = place;
  const position = index + 1;
  const { selectedPage, pageValue } = await getForYouPosition();
  const pages = currentPage + selectedPage;
  const clickEvent = eventName(title, 'click');
  const details = {
    title_name: title.name,
    title_id: titleId(title),
    event_location: routeName.toLowerCase(),
  };

  actionDispatch(actions.SELECTED_CARD, position);
  analyticsTracker.track(EXIT_EVENT, {
    eventAction: 'success',
    eventLabel: `/${pages}`,
    eventValue: `${pageValue}/${position}`,
  });
  logTitleEvent(EXIT_EVENT, title, routeName, {
    ...details,
    exit_status: 'success',
    num_pages: pages,
    position,
    section: title.content_type,
  });
  analyticsTracker.track('title_click', { eventAction: '/for_you', eventLabel: titlePath(title) });
  analyticsTracker.track(clickEvent, {
    ...titleClickParams(title),
    eventValue: '',
    previous_page_data: '/for_you',
  });
  countTitleClick(title);
  logTitleEvent(clickEvent, title, routeName, details);
}

// A report takes several requests, so first let the heart turn green or the page open.
const REPORT_DELAY = 50;

/** Only the For You feed and the watchlist report taps on their titles. */
export function trackFeedTitleClick(title: TitleRecord, index: number, place: FeedLocation): void {
  const { pageName } = place;
  const report =
    pageName === SCREENS.FOR_YOU
      ? () => void reportForYouClick(title, index, place)
      : pageName === SCREENS.WATCHLIST && (() => reportWatchlistClick(title));
  if (report) setTimeout(report, REPORT_DELAY);
}

export const trackSportsClick = (title: TitleRecord, pageName: string) =>
  reportSport(title, pageName === SCREENS.WATCHLIST ? '/user_profile' : 'for_you');

// The analytics reports expect this misspelling for shows.
export const trackReasonClick = (title: TitleRecord, routeName: string) =>
  analyticsTracker.track(eventName(title, 'recommendedwhy').replace('show', 'shwo'), {
    eventAction: routeName,
    eventLabel: titleLabel(title, title.strimzo_id),
    eventValue: formatMatchScore(title.match_score),
  });

export const trackTrailerClick = (title: TitleRecord, routeName: string) =>
  analyticsTracker.track(eventName(title, 'watchtrailer'), {
    eventAction: routeName === 'ForYou' ? 'ForYou/icon' : 'watchlist/icon',
    eventValue: formatMatchScore(title.match_score),
  });

export const trackCalendarInfoClick = (title: TitleRecord, timeSection?: string) =>
  analyticsTracker.track('info_click', {
    eventAction: `/streaming_calendar/${timeSection}`,
    eventLabel: titlePath(title),
  });

/** Reports that the user left the list with the back key. */
export async function trackBackKeyExit({ routeName, currentPage = 0 }: FeedLocation): Promise<void> {
  const { selectedPage, pageValue } = await getForYouPosition();
  const pages = currentPage + selectedPage;
  analyticsTracker.track(EXIT_EVENT, {
    eventAction: 'failure',
    eventLabel: `/${pages}`,
    eventValue: `/${pageValue}`,
  });
  logEngineEvent(EXIT_EVENT, {
    page_name: routeName,
    exit_status: 'failure',
    position: contextStore.getState().selectedCardInForYou,
    event_location: 'foryou_exit',
    num_pages: pages,
  });
}
