import { useCallback } from 'react';
import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import { logREAnalytics } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { onBackKey } from '@/platform/backKey';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { forYouPlace } from '@/store/forYouPlace';

const EXIT = 'user_exit_foryou_page';

/** Reports that somebody leaves a narrowed list by the back key. On a tab the key belongs to the tabs. */
export function useExitReport(): void {
  const navigation = useNavigation();
  const { name: routeName } = useRoute();
  useFocusEffect(
    useCallback(() => {
      if (navigation.getState()?.type === 'tab') return;
      return onBackKey(() => {
        void reportExit(routeName);
        navigation.goBack();
        return true;
      });
    }, [navigation, routeName]),
  );
}

async function reportExit(routeName: string): Promise<void> {
  const { selectedPage, pageValue } = await forYouPlace();
  const algo = getOnboardingData(store.getState()).languages.onBoardingType ?? '';
  const pages = selectedPage + 1;
  analyticsTracker.track(EXIT, { eventAction: `failure/${algo}`, eventLabel: `/${pages}` });
  logREAnalytics(EXIT, {
    page_name: routeName,
    exit_status: 'failure',
    event_location: 'foryou_exit',
    num_pages: pages,
    section: pageValue,
    algo,
  });
}
