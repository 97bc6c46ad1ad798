import { useEffect } from 'react';
import { onBackKey } from '@/platform/backKey';
import { useAppNavigation } from '@/utils/appNavigation';

/** The phone's back key closes the page, wherever the arrow in its header leads. */
export function useHardwareBackGoBack(): void {
  const navigation = useAppNavigation();
  useEffect(
    () =>
      onBackKey(() => {
        navigation.goBack();
        return true;
      }),
    [navigation],
  );
}
