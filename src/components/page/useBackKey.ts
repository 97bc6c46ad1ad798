import { useEffect, useEffectEvent } from 'react';
import { onBackKey } from '@/platform/backKey';

/** What the phone's back key does on this page. The page that was opened last is asked alone; those below wait. */
export function useBackKey(goBack: () => void): void {
  const press = useEffectEvent(goBack);
  useEffect(
    () =>
      onBackKey(() => {
        press();
        return true;
      }),
    [],
  );
}
