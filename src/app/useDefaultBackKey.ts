import { useEffect } from 'react';
import type { NavigationContainerRef, ParamListBase } from '@react-navigation/native';
import { onBackKey } from '@/platform/backKey';

/** Closes the top page if no page handles the back key itself. */
export function useDefaultBackKey(navigation: NavigationContainerRef<ParamListBase>) {
  useEffect(
    () =>
      onBackKey(() => {
        if (!navigation.isReady() || !navigation.canGoBack()) return false;
        navigation.goBack();
        return true;
      }),
    [navigation],
  );
}
