import { logREAnalytics } from '@/account/recommendationEvents';
import { getFormattedMovieId, getPreferredGenres } from '@/analytics/analyticsParams';
import type { TitleRecord } from '@/constants/records';
import { getPrimaryLanguage, getTitleId } from '@/utils/title/titleFacts';
import { commaSeparatedValues } from '@/utils/values';

type ClickLocation = { pageName: string; location: string };

/** Reports a tap on a title to the recommendation engine. The `preferred_…` fields describe the title, not the user. */
export const logTitleClick = (event: string, title: TitleRecord, { pageName, location }: ClickLocation) =>
  logREAnalytics(event, {
    preferred_providers: commaSeparatedValues(title.where_to_watch, '_id'),
    preferred_languages: getPrimaryLanguage(title),
    preferred_genres: getPreferredGenres(title.genres),
    formatted_id: getFormattedMovieId(title),
    name: title.name,
    page_name: pageName,
    content_type: title.content_type,
    title_name: title.name,
    title_id: getTitleId(title),
    event_location: location,
  });
