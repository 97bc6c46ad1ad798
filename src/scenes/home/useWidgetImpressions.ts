import { useRef } from 'react';
import type { ViewToken } from 'react-native';
import { signedInUserId } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { logREAnalytics } from '@/analytics/logREAnalytics';
import type { HomeWidgetEntry } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { widgetImpressions } from './widgetImpressions';

const RECOMMENDED = 'Recommended For You';

function reportImpression(title: string): void {
  const isRecommended = title === RECOMMENDED;
  const algo = getOnboardingData(store.getState()).languages.onBoardingType ?? '';
  analyticsTracker.track('widget_impression', {
    eventCategory: 'widget_impression',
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
  logREAnalytics('home_reco_for_you_widget_impression', details, signedInUserId());
}

/** Props that make a list of widgets report what somebody has looked at. They must never change. */
export function useWidgetImpressions() {
  const props = useRef<ReturnType<typeof listProps>>(undefined);
  return (props.current ??= listProps());
}

function listProps() {
  const look = widgetImpressions(reportImpression);
  return {
    viewabilityConfig: { itemVisiblePercentThreshold: 50, minimumViewTime: 2000 },
    onViewableItemsChanged: ({ viewableItems }: { viewableItems: ViewToken<HomeWidgetEntry>[] }) =>
      look(viewableItems.map(({ item }) => item.title)),
  };
}
