import { logREAnalytics } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getContentType } from '@/utils/title/titleEvents';
import { getFirstGenre, getPrimaryLanguage, getTitleId } from '@/utils/title/titleFacts';
import { joinWithSlashes } from '@/utils/text';

export type TitleAnalyticsRecord = {
  _id?: string;
  movie?: string;
  languages?: string;
  genres?: string;
  uniqueId?: string;
  contentType?: string;
};

export type PersonAnalyticsRecord = {
  _id?: string;
  name?: string;
  id?: string;
  role?: string;
  gender?: string;
  type?: 'cast' | 'crew';
};

export const createTitleAnalyticsRecord = (title: TitleRecord): TitleAnalyticsRecord => ({
  _id: title._id,
  movie: title.name,
  languages: getPrimaryLanguage(title),
  genres: getFirstGenre(title),
  uniqueId: getTitleId(title),
  contentType: getContentType(title.content_type),
});

type SynopsisLocation = { sourceName: string; routeName: string };
type SynopsisSubject = TitleAnalyticsRecord & PersonAnalyticsRecord;

/** Functions that return the name and class of the screen view, keyed by `sourceName`. */
const SCREEN_VIEW_GETTERS: Record<
  string,
  ((subject: SynopsisSubject) => [name: string, screenClass: string]) | undefined
> = {
  ActorDetails: ({ type, name, role, gender, id, _id }) => {
    const isCrew = type === 'crew';
    const path = isCrew ? '/crewdetails/fullbio' : '/actordetails/fullbio';
    return [joinWithSlashes(path, name, isCrew ? role : gender), `${path}//${id || _id || ''}`];
  },
  MovieDetail: ({ contentType, movie, languages, genres, uniqueId }) => {
    // Only the path for films ends in a slash. Analytics reports rely on these names.
    const path = contentType === 'movie' ? '/moviedetails/plot/' : '/showdetails/plot';
    return [joinWithSlashes(path, movie, languages, ''), joinWithSlashes(path, genres, uniqueId)];
  },
};

export function reportSynopsisOpened(
  subject: SynopsisSubject,
  { sourceName, routeName }: SynopsisLocation,
): void {
  void analyticsTracker.screenView(...(SCREEN_VIEW_GETTERS[sourceName]?.(subject) ?? ['', '']));
  // Everything but films is reported as a show, even people.
  logREAnalytics(subject.contentType === 'movie' ? 'movie_read_more_plot' : 'show_read_more_plot', {
    _id: subject._id,
    title_name: subject.movie,
    title_id: subject.uniqueId,
    page_name: routeName,
    formatted_id: `${subject.languages || 'English'}_${subject._id ?? ''}`,
    event_location: routeName.toLowerCase(),
  });
}
