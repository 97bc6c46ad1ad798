import { useMemo } from 'react';
import { logREAnalytics } from '@/account/recommendationEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createWidgetViewTracker } from '@/components/widget/createWidgetViewTracker';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import { checkStringLength } from '@/utils/title/titleEvents';
import { RECOMMENDATION_TEMPLATES } from './premiumTemplates';

const MIN_VISIBLE_FRACTION = 0.8;
const REPORT_INTERVAL = 20_000;

const recentlyReportedTemplates = new Set<string>();

function reportWidgetImpression(widget: PremiumWidgetEntry): void {
  const { title = '' } = widget;
  const path = `/premium/${checkStringLength(title) ? title.slice(0, 90) : title}`;
  analyticsTracker.track('widget_impression', {
    eventAction: path,
    eventLabel: '',
    eventValue: '',
  });
  const details = {
    page_name: path,
    number_of_seconds: '/2',
    event_location: path,
    algo: '',
    formatted_id: getFormattedMovieId({ id: widget.id, _id: widget._id }),
  };
  logREAnalytics('widget_impression', details);
}

/** Reports the topmost widget of each recommendation template, at most once every 20 seconds. */
export function reportRecommendationImpressions(viewedWidgets: readonly PremiumWidgetEntry[]): void {
  for (const template of RECOMMENDATION_TEMPLATES) {
    const widget = viewedWidgets.find(({ template_name }) => template_name === template);
    if (!widget || recentlyReportedTemplates.has(template)) continue;
    reportWidgetImpression(widget);
    recentlyReportedTemplates.add(template);
    setTimeout(() => recentlyReportedTemplates.delete(template), REPORT_INTERVAL);
  }
}

/** Returns a function to call with the positions of the widgets. It reports which recommendations the user has seen. */
export function usePremiumImpressionTracker(widgets: readonly PremiumWidgetEntry[]) {
  return useMemo(
    () =>
      createWidgetViewTracker(MIN_VISIBLE_FRACTION, (viewedIndexes) =>
        reportRecommendationImpressions(viewedIndexes.map((index) => widgets[index])),
      ),
    [widgets],
  );
}
