import { useCallback, useRef } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { onAppStateChange } from '@/platform/appState';

/** While enabled, reports the first time that the user leaves the app from this page. */
export function useReportAppExit(event: string, { isEnabled }: { isEnabled: boolean }): void {
  const hasReported = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (!isEnabled) return undefined;
      return onAppStateChange((state) => {
        if (state !== 'background' || hasReported.current) return;
        hasReported.current = true;
        analyticsTracker.track(event, { eventAction: 'exit' });
      });
    }, [event, isEnabled]),
  );
}
