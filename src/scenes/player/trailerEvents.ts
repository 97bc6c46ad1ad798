import { reportEventWithPreferences } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TrailerParams } from '@/constants/pageParams';
import { SCREENS } from '@/constants/screens';
import * as smartlook from '@/platform/analytics/smartlook';

const ROUTE = 'Trailer';
const FILM_TYPES = ['movie', 'short_film'];

export function reportTrailerScreenView(): void {
  smartlook.trackNavigation(ROUTE, 'enter');
  void analyticsTracker.screenView('/trailers_watch', '/trailer_page');
}

export const reportTrailerChange = (trailerName = '') =>
  void analyticsTracker.screenView(`/videoDetail/${trailerName}`, '/videoDetail');

/** Reports the trailer to the recommendation engine if it was opened from For You, Home or a title's page. */
export function reportTrailerPlay(params: TrailerParams): void {
  const { pageName, contentType, movieOrShowName, movieOrShowData: title } = params;
  if (pageName === SCREENS.FOR_YOU || pageName === SCREENS.HOME) {
    reportEventWithPreferences(contentType === 'movie' ? 'movie_trailer_play' : 'show_trailer_play', {
      name: movieOrShowName,
      formatted_id: '',
      page_name: ROUTE,
      content_type: contentType,
      event_location: ROUTE,
    });
  } else if (title) {
    const isFilm = FILM_TYPES.includes(title.content_type ?? '');
    reportEventWithPreferences(isFilm ? 'movie_details_video_click' : 'show_details_video_click', {
      name: title.name,
      formatted_id: `${title.primary_language?.name ?? 'English'}_${title._id ?? ''}`,
      page_name: 'moviedetail',
      content_type: title.content_type,
      event_location: 'moviedetail_more_trailers_and_videos',
    });
  }
}
