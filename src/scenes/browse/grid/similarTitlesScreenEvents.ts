import { analyticsTracker } from '@/analytics/analyticsTracker';
import { logTitleClick } from '@/components/title/logTitleClick';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { contextStore } from '@/context-store/contextStore';
import { store } from '@/store/store';
import { joinWithSlashes } from '@/utils/text';
import { getTitleClickParams } from '@/utils/title/titleEvents';
import {
  getAllGenresNames,
  getPrimaryLanguage,
  formatMatchScore,
  getTitleId,
} from '@/utils/title/titleFacts';
import { isEmptyObject } from '@/utils/values';

const getMovieOrShow = (contentType?: string) => (contentType === 'movie' ? 'movie' : 'show');

/** Reports a tap on a card, which also counts as a tap on "Watch Now" in analytics. */
export function reportSimilarTitleClick(title: TitleRecord): void {
  const movieOrShow = getMovieOrShow(title.content_type);
  const params = {
    ...getTitleClickParams(title),
    previous_page_data: `/SimilarMovies/similar${movieOrShow}s`,
  };
  analyticsTracker.track(`${movieOrShow}_click`, { ...params, eventValue: '' });
  analyticsTracker.track(`${movieOrShow}_watchnow_cta`, {
    ...params,
    eventValue: formatMatchScore(title.match_score),
  });
  logTitleClick(`${movieOrShow}_click`, title, {
    pageName: SCREENS.SIMILAR_TITLES,
    location: 'similarmovies',
  });
}

type ReportedList = {
  name: string;
  /** Whether the reported screen class has an empty segment after the name, as in "/seeall/shows//Drama/ID". */
  hasEmptySegment?: boolean;
};

/** Returns the lists to report. Each of them gets its own screen view. */
function getListsToReport(pageName: string, contentType?: string): ReportedList[] {
  switch (pageName) {
    case SCREENS.SIMILAR_SHOWS:
      return [{ name: 'shows', hasEmptySegment: true }];
    case SCREENS.SIMILAR_TITLES:
      return [{ name: `similar_${getMovieOrShow(contentType?.toLowerCase())}s` }];
    case SCREENS.MOVIES_AND_SHOWS: {
      // A person's titles are reported under both names.
      const hasPerson = !isEmptyObject(contextStore.getState().actorDetail.data);
      return [{ name: 'movies & shows' }, ...(hasPerson ? [{ name: 'shows', hasEmptySegment: true }] : [])];
    }
    default:
      return [{ name: 'shows' }];
  }
}

/** Reports screen views with the details of the title whose page was opened last. */
export function reportSimilarTitlesView(pageName: string, contentType?: string): void {
  const { data: title } = store.getState().movieOrShowReducer.movieOrShowData;
  const genres = getAllGenresNames(title).join(',');
  for (const { name, hasEmptySegment } of getListsToReport(pageName, contentType)) {
    const path = `/seeall/${name}`;
    void analyticsTracker.screenView(
      joinWithSlashes(path, getPrimaryLanguage(title)),
      joinWithSlashes(hasEmptySegment ? `${path}/` : path, genres, getTitleId(title)),
    );
  }
}
