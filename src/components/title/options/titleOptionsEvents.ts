import { logTitleEvent } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { titleEventName, titleLabel } from '@/utils/title/titleEvents';
import { scoreText } from '@/utils/title/titleFacts';

/** The list of a service's titles sends no events. */
const isSilent = (routeName: string) => routeName === 'Providers';

export function reportShare(title: TitleRecord, routeName: string): void {
  if (isSilent(routeName)) return;
  const kind = titleEventName(title, 'share', ['movie']);
  analyticsTracker.track(kind, {
    eventAction: `${routeName} `,
    eventLabel: titleLabel(title, title.strimzo_id),
    eventValue: scoreText(title.match_score),
  });
}

/** Reports that a title is being hidden or, if it is hidden already, unhidden. */
export function reportHide(title: TitleRecord, routeName: string): void {
  if (isSilent(routeName)) return;
  const kind = titleEventName(title, title.hidden ? 'unhide' : 'hide');
  analyticsTracker.track(kind, {
    eventAction: `${routeName}/leftswipe`,
    eventLabel: titleLabel(title),
    eventValue: scoreText(title.match_score),
  });
  logTitleEvent(kind, title, routeName);
}
