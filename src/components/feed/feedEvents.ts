import { countTitleClick } from '@/account/engagementCounter';
import { reportEventWithPreferences, reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { actions } from '@/context-store/actions';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { joinWithSlashes } from '@/utils/text';
import { getTitleClickParams, getEventNameForAction, getTitleEventLabel } from '@/utils/title/titleEvents';
import { getPrimaryLanguage, formatMatchScore, getTitleId } from '@/utils/title/titleFacts';
import { readQuickFilterUsage } from '@/store/quickFilterUsage';
import { reportSportsRecordOpened } from '@/components/title/openSportsRecord';

/** The list that an event is about. */
type FeedLocation = { pageName: string; routeName: string; currentPage?: number };

/**
 * Sent when the user taps a card or presses the back key, with the number of pages they have seen. Each use of a quick
 * filter counts as another page.
 */
const EXIT_EVENT = 'user_exit_foryou_page';

/** Feed events only count titles of the type "movie" as films. Everything else counts as a show, even short films. */
const getFeedEventName = (title: TitleRecord, action: string) =>
  getEventNameForAction(title, action, { filmKinds: ['movie'] });

const getLabelWithYear = (title: TitleRecord) =>
  joinWithSlashes('', title.name, getPrimaryLanguage(title), title.release_year, getTitleId(title));

function reportWatchlistClick(title: TitleRecord): void {
  analyticsTracker.track(getFeedEventName(title, 'click'), {
    ...getTitleClickParams(title),
    eventValue: '',
    previous_page_data: '/user_profile',
  });
  analyticsTracker.track('title_click', { eventAction: '/watchlist', eventLabel: getLabelWithYear(title) });
}

async function reportForYouClick(title: TitleRecord, index: number, location: FeedLocation): Promise<void> {
  const { routeName, currentPage = 0 } = location;
  const position = index + 1;
  const { usedFilterCount, lastFilter } = await readQuickFilterUsage();
  const pageAndFilterCount = currentPage + usedFilterCount;
  const clickEvent = getFeedEventName(title, 'click');
  const details = {
    title_name: title.name,
    title_id: getTitleId(title),
    event_location: routeName.toLowerCase(),
  };

  actionDispatch(actions.SELECTED_CARD, position);
  analyticsTracker.track(EXIT_EVENT, {
    eventAction: 'success',
    eventLabel: `/${pageAndFilterCount}`,
    eventValue: `${lastFilter}/${position}`,
  });
  reportTitleEventToRecommender(EXIT_EVENT, title, routeName, {
    ...details,
    exit_status: 'success',
    num_pages: pageAndFilterCount,
    position,
    section: title.content_type,
  });
  analyticsTracker.track('title_click', { eventAction: '/for_you', eventLabel: getLabelWithYear(title) });
  analyticsTracker.track(clickEvent, {
    ...getTitleClickParams(title),
    eventValue: '',
    previous_page_data: '/for_you',
  });
  countTitleClick(title);
  reportTitleEventToRecommender(clickEvent, title, routeName, details);
}

// Reporting a tap sends several requests. The delay lets the app show the like or open the page first.
const REPORT_DELAY = 50;

/** Reports that the user opened, liked or disliked a title on For You or the watchlist. Ignores other lists. */
export function trackFeedTitleClick(title: TitleRecord, index: number, location: FeedLocation): void {
  const { pageName } = location;
  const report =
    pageName === SCREENS.FOR_YOU
      ? () => void reportForYouClick(title, index, location)
      : pageName === SCREENS.WATCHLIST && (() => reportWatchlistClick(title));
  if (report) setTimeout(report, REPORT_DELAY);
}

export const trackSportsClick = (title: TitleRecord, pageName: string) =>
  reportSportsRecordOpened(title, pageName === SCREENS.WATCHLIST ? '/user_profile' : 'for_you');

// Analytics reports expect 'shwo' instead of 'show' in this event.
export const reportReasonClick = (title: TitleRecord, routeName: string) =>
  analyticsTracker.track(getFeedEventName(title, 'recommendedwhy').replace('show', 'shwo'), {
    eventAction: routeName,
    eventLabel: getTitleEventLabel(title, title.strimzo_id),
    eventValue: formatMatchScore(title.match_score),
  });

export const reportTrailerClick = (title: TitleRecord, routeName: string) =>
  analyticsTracker.track(getFeedEventName(title, 'watchtrailer'), {
    eventAction: routeName === 'ForYou' ? 'ForYou/icon' : 'watchlist/icon',
    eventValue: formatMatchScore(title.match_score),
  });

export const reportCalendarInfoClick = (title: TitleRecord, timeSection?: string) =>
  analyticsTracker.track('info_click', {
    eventAction: `/streaming_calendar/${timeSection}`,
    eventLabel: getLabelWithYear(title),
  });

/**
 * Reports that the user left a list with the back key. Despite the event's name, that list is never the For You tab:
 * `useBackKeyWithReport` ignores tabs.
 */
export async function reportBackKeyExit({ routeName, currentPage = 0 }: FeedLocation): Promise<void> {
  const { usedFilterCount, lastFilter } = await readQuickFilterUsage();
  const pageAndFilterCount = currentPage + usedFilterCount;
  analyticsTracker.track(EXIT_EVENT, {
    eventAction: 'failure',
    eventLabel: `/${pageAndFilterCount}`,
    eventValue: `/${lastFilter}`,
  });
  reportEventWithPreferences(EXIT_EVENT, {
    page_name: routeName,
    exit_status: 'failure',
    position: contextStore.getState().selectedCardInForYou,
    event_location: 'foryou_exit',
    num_pages: pageAndFilterCount,
  });
}
