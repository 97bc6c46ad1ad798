import { useCallback, useEffect, useRef } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { useWhenConnected, whenConnected } from '@/platform/whenConnected';

/** Loads what a component shows when it appears, and once more at each visit to its page that finds it missing. */
export function useVisitLoad(load: () => unknown, isMissing: boolean): void {
  useWhenConnected(load);
  const latest = useRef({ load, isMissing });
  useEffect(() => {
    latest.current = { load, isMissing };
  });
  useFocusEffect(
    useCallback(() => {
      if (latest.current.isMissing) return whenConnected(() => void latest.current.load());
    }, []),
  );
}
