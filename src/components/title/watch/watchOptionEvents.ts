import { reportEventWithPreferences } from '@/account/recommendationEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { getContentType, getTitleClickParams, getTitleEventLabel } from '@/utils/title/titleEvents';
import { formatMatchScore, getTitleId } from '@/utils/title/titleFacts';

type WatchOptionLocation = {
  routeName: string;
  /** The card's 0-based position on its page of the carousel. */
  index: number;
  /** The page that lists the services. */
  source: string;
  /** The page or row from which the user opened the title. */
  redirectFromScreen?: string;
};

export function reportWatchOptionClick(
  title: TitleRecord,
  watchOption: WhereToWatchEntry,
  location: WatchOptionLocation,
): void {
  const eventName = `${getContentType(title.content_type)}_watchnow`;
  if (title.where_to_watch?.length !== 0) {
    reportRecommendationSuccess(`${eventName}_cta`, title, watchOption, location);
    analyticsTracker.track(eventName, {
      eventAction: [watchOption.provider?.name ?? '', watchOption.price ?? '', location.index || ''].join(
        '/',
      ),
      eventLabel: getTitleEventLabel(title, title.strimzo_id),
      eventValue: formatMatchScore(title.match_score),
    });
  }
  reportToRecommender(eventName, title, watchOption, location);
}

/** Reports that a recommendation was successful, if one led the user to the title. */
function reportRecommendationSuccess(
  eventName: string,
  title: TitleRecord,
  watchOption: WhereToWatchEntry,
  location: WatchOptionLocation,
): void {
  const isForYou = location.redirectFromScreen === 'ForYou';
  if (!isForYou && location.redirectFromScreen !== 'Recommended For You') return;
  if (isForYou) void analyticsTracker.screenView(`/watchnowdialog/${location.source}`, '/watchnowdialog');
  const { onBoardingType = '' } = getOnboardingData(store.getState()).languages;
  analyticsTracker.track(eventName, {
    ...getTitleClickParams(title),
    eventValue: formatMatchScore(title.match_score),
    strimzo_id: String((isForYou ? title.strimzo_id : getTitleId(title)) ?? ''),
    previous_page_data: isForYou
      ? `recommendationsforyou/${title.content_type}/${onBoardingType}`
      : `${location.routeName}/${title.content_type}`,
  });
  reportToRecommender(eventName, title, watchOption, location);
}

const reportToRecommender = (
  eventName: string,
  title: TitleRecord,
  watchOption: WhereToWatchEntry,
  location: WatchOptionLocation,
) =>
  reportEventWithPreferences(eventName, {
    ott_provider: watchOption.provider?.name,
    formatted_id: getFormattedMovieId(title),
    page_name: location.routeName,
    content_type: title.content_type,
    title_name: title.name,
    title_id: title._id,
    event_location: 'More options to watch',
  });
