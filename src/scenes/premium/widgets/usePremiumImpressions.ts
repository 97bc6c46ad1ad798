import { useMemo } from 'react';
import { logREAnalytics } from '@/account/engineEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createWidgetViewTracker } from '@/components/widget/createWidgetViewTracker';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { checkStringLength } from '@/utils/title/titleEvents';
import { RECOMMENDATION_TEMPLATES } from './premiumTemplates';

const MIN_VISIBLE_SHARE = 0.8;
const REPORT_INTERVAL = 20_000;

/** Templates reported within the last `PAUSE`, on any Premium page. */
const recentlyReported = new Set<string>();

function reportImpression(widget: PremiumWidgetEntry): void {
  const { title = '' } = widget;
  const place = `/premium/${checkStringLength(title) ? title.slice(0, 90) : title}`;
  analyticsTracker.track('widget_impression', {
    eventAction: place,
    eventLabel: '',
    eventValue: '',
  });
  const details = {
    page_name: place,
    number_of_seconds: '/2',
    event_location: place,
    algo: '',
    formatted_id: getFormattedMovieId({ id: widget.id, _id: widget._id }),
  };
  logREAnalytics('widget_impression', details);
}

/** Reports each kind of recommendation at most once in 20 seconds, for its topmost widget in view. */
export function reportViewed(viewed: readonly PremiumWidgetEntry[]): void {
  for (const template of RECOMMENDATION_TEMPLATES) {
    const widget = viewed.find(({ template_name }) => template_name === template);
    if (!widget || recentlyReported.has(template)) continue;
    reportImpression(widget);
    recentlyReported.add(template);
    setTimeout(() => recentlyReported.delete(template), REPORT_INTERVAL);
  }
}

/** Reports the widgets that the user has looked at. */
export function usePremiumImpressions(widgets: readonly PremiumWidgetEntry[]) {
  return useMemo(
    () =>
      createWidgetViewTracker(MIN_VISIBLE_SHARE, (viewed) =>
        reportViewed(viewed.map((index) => widgets[index])),
      ),
    [widgets],
  );
}
