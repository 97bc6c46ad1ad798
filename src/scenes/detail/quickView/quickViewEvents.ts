import { reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { getRowType } from '@/components/title/card/rowTypes';
import type { TitleDetailParams } from '@/constants/pageParams';
import { EVENT_TYPE } from '@/constants/titleEventTypes';
import type { TitleRecord } from '@/constants/records';
import { joinWithSlashes } from '@/utils/text';
import { getEventName, getTitleClickParams } from '@/utils/title/titleEvents';
import {
  getAllGenresNames,
  getFirstGenre,
  getPrimaryLanguage,
  formatMatchScore,
  getTitleId,
} from '@/utils/title/titleFacts';
import { getProviders } from '@/utils/title/watchOptions';
import { getContentTypeFromParams } from '../titleParams';

const ROUTE = 'IntermediateScreen';

function reportScreenView(title: TitleRecord, params: TitleDetailParams, ...origin: (string | undefined)[]) {
  const pagePath = `/${getContentTypeFromParams(params)}details`;
  const services = getProviders(title).map(({ provider }) => provider?.name);
  void analyticsTracker.screenView(
    joinWithSlashes(pagePath, title.name, getPrimaryLanguage(title)),
    joinWithSlashes(
      pagePath,
      title.name,
      getFirstGenre(title),
      title.release_year,
      services.join(','),
      getTitleId(title),
      ...origin,
    ),
  );
}

/** Reports that the sheet shows the title. Only sheets opened from a row on Home count as screen views. */
export function reportQuickView(title: TitleRecord, params: TitleDetailParams): void {
  const { section, sourceWidget, keywordSearched } = params;
  if (getRowType(section).opens === 'quickView') {
    reportScreenView(title, params, 'home', sourceWidget, keywordSearched);
  }
  reportTitleEventToRecommender('title_click', title, ROUTE);
}

/** Reports to the recommendation engine that the user has reacted to the title, or that its trailer is shown. */
export const reportQuickViewEvent = (title: TitleRecord, eventType: string) =>
  reportTitleEventToRecommender(getEventName(title, eventType), title, 'movieDetails', {
    title_name: title.name,
    title_id: getTitleId(title),
    event_location: ROUTE.toLowerCase(),
  });

/** Reports that the user likes the title, or no longer does. Call this before `toggleLike`, which changes `liked`. */
export function reportLikeToggle(title: TitleRecord): void {
  const eventType = title.liked ? EVENT_TYPE.UNLIKE : EVENT_TYPE.LIKE;
  reportQuickViewEvent(title, eventType);
  const genres = getAllGenresNames(title).join(',');
  analyticsTracker.track(getEventName(title, eventType), {
    // Removing a like is reported as a dislike.
    eventAction: `${ROUTE}/${title.liked ? 'dislikeMovie' : 'likeMovie'}`,
    eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), genres, title.strimzo_id),
    eventValue: formatMatchScore(title.match_score),
  });
}

/** Reports a tap on a watch option or "Know More", and the screen view that it leads to. */
export function reportWatchClick(title: TitleRecord, params: TitleDetailParams): void {
  const { source, sourceWidget } = params;
  analyticsTracker.track(`${getContentTypeFromParams(params)}_watchnow_cta`, {
    ...getTitleClickParams(title),
    eventValue: formatMatchScore(title.match_score),
    previous_page_data: joinWithSlashes('', ROUTE, title.content_type),
  });
  reportScreenView(title, params, source === 'New Details Page' ? 'intermediate' : source, sourceWidget);
}
