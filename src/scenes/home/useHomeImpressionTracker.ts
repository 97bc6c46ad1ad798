import { useRef } from 'react';
import { logREAnalytics } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createWidgetViewTracker } from '@/components/widget/createWidgetViewTracker';
import { contextStore } from '@/context-store/contextStore';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { createImpressionReporter } from './impressionReporter';

const MIN_VISIBLE_FRACTION = 0.5;
const RECOMMENDED_HEADING = 'Recommended For You';

function reportHomeImpression(heading: string): void {
  const isRecommended = heading === RECOMMENDED_HEADING;
  const algo = getOnboardingData(store.getState()).languages.onBoardingType ?? '';
  analyticsTracker.track('widget_impression', {
    eventAction: `/home/${heading}`,
    eventLabel: isRecommended ? `/${algo}` : '',
    eventValue: '',
  });
  if (!isRecommended) return;
  const details = {
    page_name: `/HomeScreen/${heading}`,
    number_of_seconds: '/2',
    event_location: 'homescreen_home_reco_for_you_widget_impression',
    algo,
  };
  logREAnalytics('home_reco_for_you_widget_impression', details);
}

function createImpressionTracker() {
  const updateHeadingsInView = createImpressionReporter(reportHomeImpression);
  return createWidgetViewTracker(MIN_VISIBLE_FRACTION, (viewedIndexes) => {
    const { data } = contextStore.getState().home.widgets;
    updateHeadingsInView(viewedIndexes.map((index) => data[index]?.title));
  });
}

/** Returns a function to call with the positions of Home's widgets. It reports which of them the user has looked at. */
export function useHomeImpressionTracker() {
  const tracker = useRef<ReturnType<typeof createImpressionTracker>>(undefined);
  return (tracker.current ??= createImpressionTracker());
}
