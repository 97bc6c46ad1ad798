import { logEngineEvent } from '@/account/engineEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { getContentType, getTitleClickParams, getTitleLabel } from '@/utils/title/titleEvents';
import { formatMatchScore, titleId } from '@/utils/title/titleFacts';

type ShowingPlace = {
  routeName: string;
  /** 0-based, within its page of the list. */
  index: number;
  /** The page that lists the services, and the one that led there. */
  source: string;
  redirectFromScreen?: string;
};

/** Reports a tap on a streaming service. */
export function reportShowingPress(
  title: TitleRecord,
  showing: WhereToWatchEntry,
  place: ShowingPlace,
): void {
  const event = `${getContentType(title.content_type)}_watchnow`;
  if (title.where_to_watch?.length !== 0) {
    reportRecommendationSuccess(`${event}_cta`, title, showing, place);
    analyticsTracker.track(event, {
      eventAction: [showing.provider?.name ?? '', showing.price ?? '', place.index || ''].join('/'),
      eventLabel: getTitleLabel(title, title.strimzo_id),
      eventValue: formatMatchScore(title.match_score),
    });
  }
  logShowingEvent(event, title, showing, place);
}

/** Recommended titles get a second event, which counts as a success of the recommendation. */
function reportRecommendationSuccess(
  event: string,
  title: TitleRecord,
  showing: WhereToWatchEntry,
  place: ShowingPlace,
): void {
  const isForYou = place.redirectFromScreen === 'ForYou';
  if (!isForYou && place.redirectFromScreen !== 'Recommended For You') return;
  if (isForYou) void analyticsTracker.screenView(`/watchnowdialog/${place.source}`, '/watchnowdialog');
  const { onBoardingType = '' } = getOnboardingData(store.getState()).languages;
  analyticsTracker.track(event, {
    ...getTitleClickParams(title),
    eventValue: formatMatchScore(title.match_score),
    strimzo_id: String((isForYou ? title.strimzo_id : titleId(title)) ?? ''),
    previous_page_data: isForYou
      ? `recommendationsforyou/${title.content_type}/${onBoardingType}`
      : `${place.routeName}/${title.content_type}`,
  });
  logShowingEvent(event, title, showing, place);
}

const logShowingEvent = (
  event: string,
  title: TitleRecord,
  showing: WhereToWatchEntry,
  place: ShowingPlace,
) =>
  logEngineEvent(event, {
    ott_provider: showing.provider?.name,
    formatted_id: getFormattedMovieId(title),
    page_name: place.routeName,
    content_type: title.content_type,
    title_name: title.name,
    title_id: title._id,
    event_location: 'More options to watch',
  });
