import { signedInUserId } from '@/account/currentUser';
import { noteRatings } from '@/account/preferences/ownPreferences';
import { addTo } from '@/account/titles/likes';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { sendEngineEvent } from '@/analytics/sendEngineEvent';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { keepRating } from '@/context-store/deckRatings';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { deviceInfo } from '@/platform/deviceInfo';
import { getPrimaryLanguage, scoreText, titleId } from '@/utils/title/titleFacts';
import { getContentType, titleEventName, titleLabel } from '@/utils/title/titleEvents';

export type Rating = 'like' | 'dislike' | 'skip';

/** Saves the user's rating of a title, and reports it to the server. `gesture` is how it was given. */
export function rateTitle(title: TitleRecord, rating: Rating, pageName: string, gesture: string): void {
  if (rating === 'like') {
    keep('likedMoviesOrShows', title);
    void addTo('liked', title);
    dispatchBoth('ONBOARDING_LIKE', title);
  }
  if (rating === 'dislike') void dislike(title);
  void report(title, rating, pageName, gesture);
}

/** Noted at once, as the server's preferences may load before the onboarding ends, and lack this rating. */
function keep(...rating: Parameters<typeof keepRating>): void {
  keepRating(...rating);
  void noteRatings();
}

async function dislike(title: TitleRecord): Promise<void> {
  keep('dislikedMoviesOrShows', title);
  const id = titleId(title) ?? '';
  const isMovie = title.content_type === 'movie';
  await corvidApi.dislikeMoviesOrShows({
    deviceId: deviceInfo.uniqueId(),
    movieId: isMovie ? id : '',
    showId: isMovie ? '' : id,
    userId: signedInUserId(),
  });
  dispatchBoth('DISLIKE_MOVIE', title);
  dispatchBoth('ONBOARDING_DISLIKE', title);
}

async function report(
  title: TitleRecord,
  rating: Rating,
  pageName: string,
  eventAction: string,
): Promise<void> {
  const { name = '', content_type = '', match_score } = title;
  const id = titleId(title) ?? '';
  const event = titleEventName(title, rating);
  const details = {
    name,
    formatted_id: `${getPrimaryLanguage(title) ?? ''}_${id}`,
    page_name: pageName,
    content_type,
    title_name: name,
    title_id: id,
    event_location: rating === 'like' ? pageName : event,
    ...(rating === 'skip' && { like: true }),
  };
  await sendEngineEvent(event, details, signedInUserId());

  const label = titleLabel(title, id);
  if (rating === 'like') {
    analyticsTracker.track(`onboarding_fav_${getContentType(content_type)}s`, {
      eventAction: label,
      eventValue: scoreText(match_score),
    });
  }
  analyticsTracker.track(event, { eventAction, eventLabel: label });
}
