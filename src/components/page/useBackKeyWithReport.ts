import { useCallback } from 'react';
import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import { onBackKey } from '@/platform/backKey';
import { useAppNavigation } from '@/utils/appNavigation';
import { useStableCallback } from '@/utils/useStableCallback';

/** Reports presses of the phone's back key, and goes back. Does nothing on tabs, whose navigator handles the key. */
export function useBackKeyWithReport(report: (routeName: string) => Promise<void>): void {
  const { goBack } = useAppNavigation();
  const navigator = useNavigation();
  const { name: routeName } = useRoute();
  const reportPress = useStableCallback(() => report(routeName));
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
