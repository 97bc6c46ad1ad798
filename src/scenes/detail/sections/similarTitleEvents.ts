import { logREAnalytics, reportTitleEvent } from '@/account/engineEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { PersonAnalyticsRecord, TitleAnalyticsRecord } from '@/components/title/facts/synopsisEvents';
import type { TitleRecord } from '@/constants/records';
import { joinWithSlashes } from '@/utils/text';
import { getContentType, getTitleClickParams } from '@/utils/title/titleEvents';
import { getPrimaryLanguage, formatMatchScore, getTitleId } from '@/utils/title/titleFacts';

/** Identifies the row in events. */
type SimilarRow = { title: string; pageName: string; routeName: string };

const getTitleKind = ({ content_type }: TitleRecord) => (content_type === 'movie' ? 'movie' : 'show');

/** Reports the tap on a title to AppsFlyer, and the screen view that it leads to. */
export function reportSimilarTitleOpening(title: TitleRecord): void {
  analyticsTracker.trackAppsFlyerEvents('similar_title_clicked');
  const [name, screenClass] =
    getTitleKind(title) === 'movie'
      ? ['/moviedetails/similarmovies', '/similarmovies']
      : ['/showdetails/similarshows', 'similarshows'];
  void analyticsTracker.screenView(name, screenClass);
}

/** Reports the same tap to analytics and the recommendation engine, with details of the title. */
export function reportSimilarCardClick(title: TitleRecord, { title: heading, routeName }: SimilarRow): void {
  const details = { title_name: title.name, title_id: getTitleId(title) };
  reportTitleEvent('title_click', title, routeName, { ...details, event_location: routeName.toLowerCase() });
  // Click events name the title's services, so skip titles that came without them.
  if (!title.where_to_watch) return;

  const kind = getTitleKind(title);
  const params = {
    ...getTitleClickParams(title),
    previous_page_data: `/${routeName}/similar${kind}s`,
  };
  const trackClick = (name: string, eventValue: string) =>
    analyticsTracker.track(name, { ...params, eventValue });
  trackClick(`${kind}_click`, '');
  trackClick(`${kind}_watchnow_cta`, formatMatchScore(title.match_score));
  reportTitleEvent(`${kind}_click`, title, routeName, {
    ...details,
    event_location: `${routeName}_${heading.toLowerCase().replaceAll(' ', '_')}`,
  });
}

/** Reports that the row on the given title's page has come into view. */
export function reportRowImpression(title: TitleRecord, { title: heading, routeName }: SimilarRow): void {
  const location = `${routeName}/${heading}`;
  analyticsTracker.track('widget_impression', {
    eventAction: location,
    eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), title.release_year, title._id),
  });
  logREAnalytics('widget_impression', {
    page_name: routeName,
    title_name: title.name,
    title_id: title._id,
    no_of_seconds: '/2',
    formatted_id: getFormattedMovieId(title),
    event_location: location,
  });
}

/** Describes the title or person whose page shows the row. */
export type RowOwner = TitleAnalyticsRecord & PersonAnalyticsRecord;

export function reportSeeAll(
  owner: RowOwner,
  pageRoute: string,
  { title: heading, pageName }: SimilarRow,
): void {
  void analyticsTracker.screenView(...getSeeAllScreenView(owner, pageRoute, heading, pageName));
}

function getSeeAllScreenView(
  owner: RowOwner,
  pageRoute: string,
  heading: string,
  pageName: string,
): [string, string] {
  switch (pageRoute) {
    case 'MovieDetail': {
      const row = getContentType(owner.contentType) === 'show' ? 'Similar Shows' : 'Similar Movies';
      return [
        joinWithSlashes('/seeall', row, owner.movie, owner.languages, ''),
        joinWithSlashes('/seeall', row, owner.genres, owner.uniqueId),
      ];
    }
    case 'ActorDetail': {
      const role = owner.contentType === 'cast' ? '' : owner.role;
      return [
        joinWithSlashes('/seeall/movies & shows', owner.name, owner.gender, ''),
        joinWithSlashes('/seeall/movies & shows', role, owner.id),
      ];
    }
    default:
      return [`/seeall/${heading}//`, `/seeall///${pageName}/${heading}`];
  }
}
