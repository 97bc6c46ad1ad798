import { useCallback } from 'react';
import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import { onBackKey } from '@/platform/backKey';
import { useAppNavigation } from '@/utils/appNavigation';
import { useStableCallback } from '@/utils/useStableCallback';

/** Reports presses of the phone's back key, and leaves the page. On tabs, the tab navigator handles the key. */
export function useReportBackKey(report: (routeName: string) => Promise<void>): void {
  const { goBack } = useAppNavigation();
  const navigator = useNavigation();
  const { name } = useRoute();
  const reportPress = useStableCallback(() => report(name));
  useFocusEffect(
    useCallback(() => {
      if (navigator.getState()?.type === 'tab') return;
      return onBackKey(() => {
        void reportPress();
        goBack();
        return true;
      });
    }, [goBack, navigator, reportPress]),
  );
}
