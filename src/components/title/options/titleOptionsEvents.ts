import { reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getEventNameForAction, getTitleEventLabel } from '@/utils/title/titleEvents';
import { formatMatchScore } from '@/utils/title/titleFacts';

/** The page that lists a service's titles doesn't send the events below. */
const isUntrackedRoute = (routeName: string) => routeName === 'Providers';

export function reportShare(title: TitleRecord, routeName: string): void {
  if (isUntrackedRoute(routeName)) return;
  const eventName = getEventNameForAction(title, 'share', { filmKinds: ['movie'] });
  analyticsTracker.track(eventName, {
    // The trailing space is part of the reported value.
    eventAction: `${routeName} `,
    eventLabel: getTitleEventLabel(title, title.strimzo_id),
    eventValue: formatMatchScore(title.match_score),
  });
}

/** Reports that a title is being hidden or, if it is hidden already, unhidden. */
export function reportHiddenToggle(title: TitleRecord, routeName: string): void {
  if (isUntrackedRoute(routeName)) return;
  const eventName = getEventNameForAction(title, title.hidden ? 'unhide' : 'hide');
  analyticsTracker.track(eventName, {
    eventAction: `${routeName}/leftswipe`,
    eventLabel: getTitleEventLabel(title),
    eventValue: formatMatchScore(title.match_score),
  });
  reportTitleEventToRecommender(eventName, title, routeName);
}
