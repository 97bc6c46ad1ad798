import { useEffect, useRef } from 'react';
import { useNavigation, type NavigationProp, type ParamListBase } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';

type TabVisit = { eventAction: string; screenName: string; screenClass: string };

/** Reports when the user opens this tab, but not if the app starts on it. */
export function useReportTabVisit(visit: TabVisit): void {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const { current: visitToReport } = useRef(visit);
  useEffect(() => {
    // Most tabs mount when the user first opens them. The exceptions are tabs that mount in the background, and the one
    // that the app starts on, where the user can't go back.
    if (navigation.isFocused() && navigation.canGoBack()) reportVisit(visitToReport);
    // The type of `navigation` doesn't include tab events.
    return navigation.addListener('tabPress' as never, () => {
      if (!navigation.isFocused()) reportVisit(visitToReport);
    });
  }, [navigation, visitToReport]);
}

function reportVisit({ eventAction, screenName, screenClass }: TabVisit): void {
  const name = 'nav_hamburger_icon_click';
  const params = { eventAction };
  analyticsTracker.track(name, params);
  // AppsFlyer is meant to get this event twice: `track` sends it there, too.
  analyticsTracker.trackAppsFlyerEvents(name, params);
  void analyticsTracker.screenView(screenName, screenClass);
}
