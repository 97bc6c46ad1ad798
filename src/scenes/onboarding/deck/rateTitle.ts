import { getSignedInUserId } from '@/account/currentUser';
import { queueDeckRatings } from '@/account/preferences/userPreferences';
import { addToList } from '@/account/titles/userListChanges';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { sendRecommendationEvent } from '@/analytics/sendRecommendationEvent';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { saveDeckRating } from '@/context-store/deckRatings';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { deviceInfo } from '@/platform/deviceInfo';
import type { RatedList } from '@/store/shared/swipeDeck';
import { getPrimaryLanguage, formatMatchScore, getTitleId } from '@/utils/title/titleFacts';
import { getContentType, getEventNameForAction, getTitleEventLabel } from '@/utils/title/titleEvents';

export type Rating = 'like' | 'dislike' | 'skip';

type RatingContext = {
  pageName: string;
  /** Whether the user swiped or tapped a button, as reported to analytics. */
  gesture: string;
};

export function rateTitle(title: TitleRecord, rating: Rating, context: RatingContext): void {
  if (rating === 'like') {
    saveAndQueueRating('likedMoviesOrShows', title);
    void addToList('liked', title);
    dispatchBoth('ONBOARDING_LIKE', title);
  }
  if (rating === 'dislike') void dislike(title);
  void reportRating(title, rating, context);
}

/**
 * Saves a rating, and records it as a choice to send. Waiting until the end of onboarding isn't safe, because the
 * server's preferences could load in the meantime and overwrite it.
 */
function saveAndQueueRating(list: RatedList, title: TitleRecord): void {
  saveDeckRating(list, title);
  void queueDeckRatings();
}

async function dislike(title: TitleRecord): Promise<void> {
  saveAndQueueRating('dislikedMoviesOrShows', title);
  const id = getTitleId(title) ?? '';
  const isMovie = title.content_type === 'movie';
  await corvidApi.dislikeMoviesOrShows({
    deviceId: deviceInfo.uniqueId(),
    movieId: isMovie ? id : '',
    showId: isMovie ? '' : id,
    userId: getSignedInUserId(),
  });
  dispatchBoth('DISLIKE_MOVIE', title);
  dispatchBoth('ONBOARDING_DISLIKE', title);
}

async function reportRating(
  title: TitleRecord,
  rating: Rating,
  { pageName, gesture }: RatingContext,
): Promise<void> {
  const { name = '', content_type = '', match_score } = title;
  const id = getTitleId(title) ?? '';
  const event = getEventNameForAction(title, rating);
  const details = {
    name,
    formatted_id: `${getPrimaryLanguage(title) ?? ''}_${id}`,
    page_name: pageName,
    content_type,
    title_name: name,
    title_id: id,
    event_location: rating === 'like' ? pageName : event,
    // Only skips have this field, despite its name.
    ...(rating === 'skip' && { like: true }),
  };
  await sendRecommendationEvent(event, details, getSignedInUserId());

  const label = getTitleEventLabel(title, id);
  if (rating === 'like') {
    analyticsTracker.track(`onboarding_fav_${getContentType(content_type)}s`, {
      eventAction: label,
      eventValue: formatMatchScore(match_score),
    });
  }
  analyticsTracker.track(event, { eventAction: gesture, eventLabel: label });
}
