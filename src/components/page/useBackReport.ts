import { useCallback } from 'react';
import { useFocusEffect, useNavigation, useRoute } from '@react-navigation/native';
import { onBackKey } from '@/platform/backKey';
import { useSameFunction } from '@/utils/useSameFunction';

/** Hears when somebody leaves the page by the phone's back key. On a tab the key belongs to the tabs. */
export function useBackReport(report: (routeName: string) => Promise<void>): void {
  const navigation = useNavigation();
  const { name } = useRoute();
  const tell = useSameFunction(() => report(name));
  useFocusEffect(
    useCallback(() => {
      if (navigation.getState()?.type === 'tab') return;
      return onBackKey(() => {
        void tell();
        navigation.goBack();
        return true;
      });
    }, [navigation, tell]),
  );
}
