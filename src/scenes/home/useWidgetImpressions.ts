import { useRef } from 'react';
import { logREAnalytics } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { viewedWidgets } from '@/components/widget/viewedWidgets';
import { contextStore } from '@/context-store/contextStore';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { widgetImpressions } from './widgetImpressions';

const HALF = 0.5;
const RECOMMENDED = 'Recommended For You';

function reportImpression(title: string): void {
  const isRecommended = title === RECOMMENDED;
  const algo = getOnboardingData(store.getState()).languages.onBoardingType ?? '';
  analyticsTracker.track('widget_impression', {
    eventAction: `/home/${title}`,
    eventLabel: isRecommended ? `/${algo}` : '',
    eventValue: '',
  });
  if (!isRecommended) return;
  const details = {
    page_name: `/HomeScreen/${title}`,
    number_of_seconds: '/2',
    event_location: 'homescreen_home_reco_for_you_widget_impression',
    algo,
  };
  logREAnalytics('home_reco_for_you_widget_impression', details);
}

function impressions() {
  const announce = widgetImpressions(reportImpression);
  return viewedWidgets(HALF, (viewed) => {
    const { data } = contextStore.getState().home.widgets;
    announce(viewed.map((index) => data[index]?.title));
  });
}

/** Reports the widgets that the user has looked at. */
export function useWidgetImpressions() {
  const look = useRef<ReturnType<typeof impressions>>(undefined);
  return (look.current ??= impressions());
}
