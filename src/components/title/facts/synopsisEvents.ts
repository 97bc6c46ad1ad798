import { logREAnalytics } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getContentType } from '@/utils/title/titleEvents';
import { getFirstGenre, getPrimaryLanguage, titleId } from '@/utils/title/titleFacts';
import { joinWithSlashes } from '@/utils/text';

/** A title's fields in events about its page. */
export type TitleAnalyticsRecord = {
  _id?: string;
  movie?: string;
  languages?: string;
  genres?: string;
  uniqueId?: string;
  contentType?: string;
};

/** The same for a person. */
export type PersonAnalyticsRecord = {
  _id?: string;
  name?: string;
  id?: string;
  role?: string;
  gender?: string;
  type?: 'cast' | 'crew';
};

export const titleAnalyticsRecord = (title: TitleRecord): TitleAnalyticsRecord => ({
  _id: title._id,
  movie: title.name,
  languages: getPrimaryLanguage(title),
  genres: getFirstGenre(title),
  uniqueId: titleId(title),
  contentType: getContentType(title.content_type),
});

type SynopsisLocation = { sourceName: string; routeName: string };
type SynopsisSubject = TitleAnalyticsRecord & PersonAnalyticsRecord;

/** Returns the name and class of the screen view. Keyed by `sourceName`. */
const SCREEN_VIEWS: Record<
  string,
  ((about: SynopsisSubject) => [name: string, screenClass: string]) | undefined
> = {
  ActorDetails: ({ type, name, role, gender, id, _id }) => {
    const isCrew = type === 'crew';
    const start = isCrew ? '/crewdetails/fullbio' : '/actordetails/fullbio';
    return [joinWithSlashes(start, name, isCrew ? role : gender), `${start}//${id || _id || ''}`];
  },
  MovieDetail: ({ contentType, movie, languages, genres, uniqueId }) => {
    // Only one of them ends in a slash. Reports rely on these names.
    const start = contentType === 'movie' ? '/moviedetails/plot/' : '/showdetails/plot';
    return [joinWithSlashes(start, movie, languages, ''), joinWithSlashes(start, genres, uniqueId)];
  },
};

/** Reports that the user opened the full text. */
export function reportSynopsisOpened(
  about: SynopsisSubject,
  { sourceName, routeName }: SynopsisLocation,
): void {
  void analyticsTracker.screenView(...(SCREEN_VIEWS[sourceName]?.(about) ?? ['', '']));
  logREAnalytics(about.contentType === 'movie' ? 'movie_read_more_plot' : 'show_read_more_plot', {
    _id: about._id,
    title_name: about.movie,
    title_id: about.uniqueId,
    page_name: routeName,
    formatted_id: `${about.languages || 'English'}_${about._id ?? ''}`,
    event_location: routeName.toLowerCase(),
  });
}
