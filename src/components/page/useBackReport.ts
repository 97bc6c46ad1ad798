import { useCallback } from 'react';
import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import { onBackKey } from '@/platform/backKey';
import { useAppNavigation } from '@/utils/appNavigation';
import { useSameFunction } from '@/utils/useSameFunction';

/** Takes the phone's back key to leave the page, and reports it. On a tab the key belongs to the tabs. */
export function useBackReport(report: (routeName: string) => Promise<void>): void {
  const { goBack } = useAppNavigation();
  const navigator = useNavigation();
  const { name } = useRoute();
  const tell = useSameFunction(() => report(name));
  useFocusEffect(
    useCallback(() => {
      if (navigator.getState()?.type === 'tab') return;
      return onBackKey(() => {
        void tell();
        goBack();
        return true;
      });
    }, [goBack, navigator, tell]),
  );
}
