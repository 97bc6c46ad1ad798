import { countTitleClick } from '@/account/engagementCounter';
import { logEngineEvent, logTitleEvent } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { actions } from '@/context-store/actions';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { asPath } from '@/utils/text';
import { titleClickParams, titleEventName, titleLabel } from '@/utils/title/titleEvents';
import { getPrimaryLanguage, scoreText, titleId } from '@/utils/title/titleFacts';
import { forYouPlace } from '@/store/forYouPlace';
import { reportSport } from '@/components/title/openSport';

/** The list in which something was pressed. */
type FeedPlace = { pageName: string; routeName: string; currentPage?: number };

const EXIT = 'user_exit_foryou_page';

/** In feeds, short films and documentaries count as shows. */
const eventName = (title: TitleRecord, action: string) => titleEventName(title, action, ['movie']);

const titlePath = (title: TitleRecord) =>
  asPath('', title.name, getPrimaryLanguage(title), title.release_year, titleId(title));

function reportWatchlistClick(title: TitleRecord): void {
  analyticsTracker.track(eventName(title, 'click'), {
    ...titleClickParams(title),
    eventValue: '',
    previous_page_data: '/user_profile',
  });
  analyticsTracker.track('title_click', { eventAction: '/watchlist', eventLabel: titlePath(title) });
}

async function reportForYouClick(title: TitleRecord, index: number, place: FeedPlace): Promise<void> {
  const { routeName, currentPage = 0 } = place;
  const position = index + 1;
  const { selectedPage, pageValue } = await forYouPlace();
  const pages = currentPage + selectedPage;
  const clickEvent = eventName(title, 'click');
  const details = {
    title_name: title.name,
    title_id: titleId(title),
    event_location: routeName.toLowerCase(),
  };

  actionDispatch(actions.SELECTED_CARD, position);
  analyticsTracker.track(EXIT, {
    eventAction: 'success',
    eventLabel: `/${pages}`,
    eventValue: `${pageValue}/${position}`,
  });
  logTitleEvent(EXIT, title, routeName, {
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
const SHOW_FIRST = 50;

/** Only the For You feed and the watchlist report taps on their titles. */
export function trackFeedTitleClick(title: TitleRecord, index: number, place: FeedPlace): void {
  const { pageName } = place;
  const report =
    pageName === SCREENS.FOR_YOU
      ? () => void reportForYouClick(title, index, place)
      : pageName === SCREENS.WATCHLIST && (() => reportWatchlistClick(title));
  if (report) setTimeout(report, SHOW_FIRST);
}

export const trackSportsClick = (title: TitleRecord, pageName: string) =>
  reportSport(title, pageName === SCREENS.WATCHLIST ? '/user_profile' : 'for_you');

// The analytics reports expect this misspelling for shows.
export const trackReason = (title: TitleRecord, routeName: string) =>
  analyticsTracker.track(eventName(title, 'recommendedwhy').replace('show', 'shwo'), {
    eventAction: routeName,
    eventLabel: titleLabel(title, title.strimzo_id),
    eventValue: scoreText(title.match_score),
  });

export const trackTrailer = (title: TitleRecord, routeName: string) =>
  analyticsTracker.track(eventName(title, 'watchtrailer'), {
    eventAction: routeName === 'ForYou' ? 'ForYou/icon' : 'watchlist/icon',
    eventValue: scoreText(title.match_score),
  });

export const trackCalendarInfo = (title: TitleRecord, timeSection?: string) =>
  analyticsTracker.track('info_click', {
    eventAction: `/streaming_calendar/${timeSection}`,
    eventLabel: titlePath(title),
  });

/** Reports that the user left the list with the back key. */
export async function trackFailedExit({ routeName, currentPage = 0 }: FeedPlace): Promise<void> {
  const { selectedPage, pageValue } = await forYouPlace();
  const pages = currentPage + selectedPage;
  analyticsTracker.track(EXIT, {
    eventAction: 'failure',
    eventLabel: `/${pages}`,
    eventValue: `/${pageValue}`,
  });
  logEngineEvent(EXIT, {
    page_name: routeName,
    exit_status: 'failure',
    position: contextStore.getState().selectedCardInForYou,
    event_location: 'foryou_exit',
    num_pages: pages,
  });
}
