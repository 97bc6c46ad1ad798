import { reportTitleEvent } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { getTitleEventName, getTitleLabel } from '@/utils/title/titleEvents';
import { formatMatchScore } from '@/utils/title/titleFacts';

/** The events below aren't sent from the list of a service's titles. */
const isUntrackedRoute = (routeName: string) => routeName === 'Providers';

export function reportShare(title: TitleRecord, routeName: string): void {
  if (isUntrackedRoute(routeName)) return;
  const eventName = getTitleEventName(title, 'share', ['movie']);
  analyticsTracker.track(eventName, {
    eventAction: `${routeName} `,
    eventLabel: getTitleLabel(title, title.strimzo_id),
    eventValue: formatMatchScore(title.match_score),
  });
}

/** Reports that a title is being hidden or, if it is hidden already, unhidden. */
export function reportHideOrUnhide(title: TitleRecord, routeName: string): void {
  if (isUntrackedRoute(routeName)) return;
  const eventName = getTitleEventName(title, title.hidden ? 'unhide' : 'hide');
  analyticsTracker.track(eventName, {
    eventAction: `${routeName}/leftswipe`,
    eventLabel: getTitleLabel(title),
    eventValue: formatMatchScore(title.match_score),
  });
  reportTitleEvent(eventName, title, routeName);
}
