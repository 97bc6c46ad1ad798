import { reportTitleEvent } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { getRowSection } from '@/components/title/card/rowSections';
import type { TitleDetailParams } from '@/constants/pageParams';
import { EVENT_TYPE } from '@/constants/reactions';
import type { TitleRecord } from '@/constants/records';
import { joinWithSlashes } from '@/utils/text';
import { getContentType, getEventName, getTitleClickParams } from '@/utils/title/titleEvents';
import {
  getAllGenresNames,
  getFirstGenre,
  getPrimaryLanguage,
  formatMatchScore,
  titleId,
} from '@/utils/title/titleFacts';
import { getProviders } from '@/utils/title/watchOptions';

const ROUTE = 'IntermediateScreen';

/** Returns the kind of title that the sheet was opened for. The loaded title may be of another kind. */
export const getQuickViewKind = ({ format, contentType }: TitleDetailParams) =>
  getContentType(format || contentType);

function reportScreenView(title: TitleRecord, params: TitleDetailParams, ...origin: (string | undefined)[]) {
  const page = `/${getQuickViewKind(params)}details`;
  const services = getProviders(title).map(({ provider }) => provider?.name);
  void analyticsTracker.screenView(
    joinWithSlashes(page, title.name, getPrimaryLanguage(title)),
    joinWithSlashes(
      page,
      title.name,
      getFirstGenre(title),
      title.release_year,
      services.join(','),
      titleId(title),
      ...origin,
    ),
  );
}

export function reportQuickView(title: TitleRecord, params: TitleDetailParams): void {
  const { section, sourceWidget, keywordSearched } = params;
  if (getRowSection(section).opens === 'quickView') {
    reportScreenView(title, params, 'home', sourceWidget, keywordSearched);
  }
  reportTitleEvent('title_click', title, ROUTE);
}

/** Reports a reaction, or a trailer that plays, to the recommendation engine. */
export const reportQuickViewAction = (title: TitleRecord, kind: string) =>
  reportTitleEvent(getEventName(title, kind), title, 'movieDetails', {
    title_name: title.name,
    title_id: titleId(title),
    event_location: ROUTE.toLowerCase(),
  });

/** Call this before `toggleLike`, which changes `liked`. */
export function reportLike(title: TitleRecord): void {
  const kind = title.liked ? EVENT_TYPE.UNLIKE : EVENT_TYPE.LIKE;
  reportQuickViewAction(title, kind);
  const genres = getAllGenresNames(title).join(',');
  analyticsTracker.track(getEventName(title, kind), {
    eventAction: `${ROUTE}/${title.liked ? 'dislikeMovie' : 'likeMovie'}`,
    eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), genres, title.strimzo_id),
    eventValue: formatMatchScore(title.match_score),
  });
}

export function reportWatch(title: TitleRecord, params: TitleDetailParams): void {
  const { source, sourceWidget } = params;
  analyticsTracker.track(`${getQuickViewKind(params)}_watchnow_cta`, {
    ...getTitleClickParams(title),
    eventValue: formatMatchScore(title.match_score),
    previous_page_data: joinWithSlashes('', ROUTE, title.content_type),
  });
  reportScreenView(title, params, source === 'New Details Page' ? 'intermediate' : source, sourceWidget);
}
