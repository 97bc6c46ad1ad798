import { logREAnalytics, reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { PersonAnalyticsRecord, TitleAnalyticsRecord } from '@/components/title/facts/synopsisEvents';
import type { TitleRecord } from '@/constants/records';
import { joinWithSlashes } from '@/utils/text';
import { getContentType, getTitleClickParams } from '@/utils/title/titleEvents';
import { getPrimaryLanguage, formatMatchScore, getTitleId } from '@/utils/title/titleFacts';

type SimilarRow = { heading: string; pageName: string; routeName: string };

const getMovieOrShow = ({ content_type }: TitleRecord) => (content_type === 'movie' ? 'movie' : 'show');

/** Reports the tap on a title to AppsFlyer, and the screen view that it leads to. */
export function reportSimilarTitleOpened(title: TitleRecord): void {
  analyticsTracker.trackAppsFlyerEvents('similar_title_clicked');
  // The missing slash in "similarshows" is part of the reported value.
  const [name, screenClass] =
    getMovieOrShow(title) === 'movie'
      ? ['/moviedetails/similarmovies', '/similarmovies']
      : ['/showdetails/similarshows', 'similarshows'];
  void analyticsTracker.screenView(name, screenClass);
}

/** Reports the tap on a title to analytics and the recommendation engine, with details of the title. */
export function reportSimilarCardClick(title: TitleRecord, { heading, routeName }: SimilarRow): void {
  const details = { title_name: title.name, title_id: getTitleId(title) };
  reportTitleEventToRecommender('title_click', title, routeName, {
    ...details,
    event_location: routeName.toLowerCase(),
  });
  // Click events list the title's services, so skip titles that came without them.
  if (!title.where_to_watch) return;

  const movieOrShow = getMovieOrShow(title);
  const params = {
    ...getTitleClickParams(title),
    previous_page_data: `/${routeName}/similar${movieOrShow}s`,
  };
  const reportClick = (name: string, eventValue: string) =>
    analyticsTracker.track(name, { ...params, eventValue });
  reportClick(`${movieOrShow}_click`, '');
  reportClick(`${movieOrShow}_watchnow_cta`, formatMatchScore(title.match_score));
  reportTitleEventToRecommender(`${movieOrShow}_click`, title, routeName, {
    ...details,
    event_location: `${routeName}_${heading.toLowerCase().replaceAll(' ', '_')}`,
  });
}

export function reportRowImpression(currentTitle: TitleRecord, { heading, routeName }: SimilarRow): void {
  const location = `${routeName}/${heading}`;
  analyticsTracker.track('widget_impression', {
    eventAction: location,
    eventLabel: joinWithSlashes(
      currentTitle.name,
      getPrimaryLanguage(currentTitle),
      currentTitle.release_year,
      currentTitle._id,
    ),
  });
  logREAnalytics('widget_impression', {
    page_name: routeName,
    title_name: currentTitle.name,
    title_id: currentTitle._id,
    no_of_seconds: '/2',
    formatted_id: getFormattedMovieId(currentTitle),
    event_location: location,
  });
}

/** The title or person whose page shows the row, as described in analytics events. */
export type PageSubject = TitleAnalyticsRecord & PersonAnalyticsRecord;

/** `screenViewKey` is "ActorDetail" for a person, or the route of a title's page. */
export function reportSeeAllClick(subject: PageSubject, screenViewKey: string, row: SimilarRow): void {
  void analyticsTracker.screenView(...getSeeAllScreenView(subject, screenViewKey, row));
}

function getSeeAllScreenView(
  subject: PageSubject,
  screenViewKey: string,
  { heading, pageName }: SimilarRow,
): [name: string, screenClass: string] {
  switch (screenViewKey) {
    case 'MovieDetail': {
      const listName = getContentType(subject.contentType) === 'show' ? 'Similar Shows' : 'Similar Movies';
      return [
        joinWithSlashes('/seeall', listName, subject.movie, subject.languages, ''),
        joinWithSlashes('/seeall', listName, subject.genres, subject.uniqueId),
      ];
    }
    case 'ActorDetail': {
      const role = subject.contentType === 'cast' ? '' : subject.role;
      return [
        joinWithSlashes('/seeall/movies & shows', subject.name, subject.gender, ''),
        joinWithSlashes('/seeall/movies & shows', role, subject.id),
      ];
    }
    default:
      return [`/seeall/${heading}//`, `/seeall///${pageName}/${heading}`];
  }
}
