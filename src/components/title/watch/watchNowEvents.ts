import { reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { TitleRecord } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { getTitleClickParams, getEventNameForAction } from '@/utils/title/titleEvents';
import { formatMatchScore, getTitleId } from '@/utils/title/titleFacts';
import { readQuickFilterUsage } from '@/store/quickFilterUsage';

const { track, trackAppsFlyerEvents } = analyticsTracker;

/** `currentPage` is the number of the last feed page that was loaded. `cardIndex` is 0-based. */
type TapLocation = { routeName: string; currentPage?: number; cardIndex: number };

/** Reports a tap on "Watch Now". Events that need data from storage follow later, so the tap doesn't wait for them. */
export async function reportWatchNowClick(title: TitleRecord, location: TapLocation): Promise<void> {
  const { routeName, currentPage = 0, cardIndex } = location;
  const isForYou = routeName === 'ForYou';
  const { onBoardingType = '' } = getOnboardingData(store.getState()).languages;
  const eventName = getEventNameForAction(title, 'watchnow_cta');
  const pageName = isForYou ? 'recommendationsforyou' : routeName;

  trackAppsFlyerEvents('watch_now_clicked');
  track(eventName, {
    ...getTitleClickParams(title),
    eventValue: formatMatchScore(title.match_score),
    previous_page_data: [pageName, title.content_type, ...(isForYou ? [onBoardingType] : [])].join('/'),
  });

  const { usedFilterCount, lastFilter } = await readQuickFilterUsage();
  const pageAndFilterCount = currentPage + usedFilterCount;
  const position = cardIndex + 1;
  const details = {
    title_name: title.name,
    title_id: getTitleId(title),
    event_location: routeName,
    algo: onBoardingType,
  };
  if (isForYou) {
    track('user_exit_foryou_page', {
      eventAction: `success/${onBoardingType}`,
      eventLabel: `/${pageAndFilterCount}/${lastFilter}/${position}`,
    });
  }
  reportTitleEventToRecommender(eventName, title, routeName, details);
  if (isForYou) {
    reportTitleEventToRecommender('user_exit_foryou_page', title, routeName, {
      ...details,
      exit_status: 'success',
      num_pages: pageAndFilterCount,
      section: 'Watch Now',
      position: String(position),
    });
  }
}

/** Reports that a title in the For You feed made the user look at the plans. */
export function reportSubscriptionJourneyStart(title: TitleRecord): void {
  const serviceName = title.where_to_watch?.[0]?.provider?.name ?? '';
  reportSubscriptionStep('subscription_journey_started', 'for_you', {
    eventLabel: `${title.content_type}/${title.name}/${serviceName}`,
    eventValue: String(title.strimzo_id ?? ''),
  });
}

export const reportListicleWatchNowClick = (title: TitleRecord) =>
  track('watchnow_listicles_detail', {
    eventAction: `${title.name ?? ''}/${getTitleId(title)}`,
    eventValue: formatMatchScore(title.match_score),
  });
