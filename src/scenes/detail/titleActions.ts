import { isReactionInFlight, toggleDislike, toggleLike } from '@/account/titles/userListChanges';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { shareCatalogDetail } from '@/components/title/options/sharing';
import { EVENT_TYPE } from '@/constants/titleEventTypes';
import type { TitleRecord } from '@/constants/records';
import { joinWithSlashes } from '@/utils/text';
import { getEventName } from '@/utils/title/titleEvents';
import { getAllGenresNames, getPrimaryLanguage, formatMatchScore } from '@/utils/title/titleFacts';
import type { TitlePage } from './titlePage';
import { logTitleActionEvent } from './titlePageEvents';

export function handleLikeClick(page: TitlePage): void {
  const { titleData: title } = page.getState();
  if (isReactionInFlight(title)) return;
  reportReaction(page, title, title.liked ? EVENT_TYPE.UNLIKE : EVENT_TYPE.LIKE);
  void toggleLike(title);
}

export function handleDislikeClick(page: TitlePage): void {
  const { titleData: title } = page.getState();
  if (isReactionInFlight(title)) return;
  if (!title.disliked) reportReaction(page, title, EVENT_TYPE.DISLIKE);
  void toggleDislike(title);
}

export function handleShareClick(page: TitlePage): void {
  const { titleData: title } = page.getState();
  shareCatalogDetail(title.name ?? '', title.permalink, title.posters?.[0]);
  analyticsTracker.track(title.content_type === 'movie' ? 'share_movie' : 'share_show', {
    eventAction: page.routeName,
    ...getTitleEventParams(title),
  });
}

const getTitleEventParams = (title: TitleRecord) => ({
  eventLabel: joinWithSlashes(
    title.name,
    getPrimaryLanguage(title),
    getAllGenresNames(title).join(','),
    title.strimzo_id,
  ),
  eventValue: formatMatchScore(title.match_score),
});

function reportReaction(page: TitlePage, title: TitleRecord, eventType: string): void {
  logTitleActionEvent(page, title, eventType);
  analyticsTracker.track(getEventName(title, eventType), {
    // Removing a like is reported as a dislike.
    eventAction: `${page.routeName}/${eventType === EVENT_TYPE.LIKE ? 'likeMovie' : 'dislikeMovie'}`,
    ...getTitleEventParams(title),
  });
}
