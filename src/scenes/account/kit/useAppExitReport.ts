import { useCallback, useRef } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { onAppStateChange } from '@/platform/appState';

/** Reports once that the user has left the app from this page while `isCounting`. */
export function useAppExitReport(event: string, isCounting: boolean): void {
  const isReported = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (!isCounting) return undefined;
      return onAppStateChange((state) => {
        if (state !== 'background' || isReported.current) return;
        isReported.current = true;
        analyticsTracker.track(event, { eventAction: 'exit' });
      });
    }, [event, isCounting]),
  );
}
