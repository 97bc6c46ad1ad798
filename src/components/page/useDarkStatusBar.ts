import { useCallback } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { setStatusBarContent } from '@/platform/statusBar';

/** For a moment there are two: a page hears that another one has opened over it only after that one has begun. */
let whitePagesInFront = 0;

function count(change: 1 | -1): void {
  whitePagesInFront += change;
  setStatusBarContent(whitePagesInFront ? 'dark' : 'light');
}

/** The time and the signs beside it are dark while this white page is on top. */
export const useDarkStatusBar = (): void =>
  useFocusEffect(
    useCallback(() => {
      count(1);
      return () => count(-1);
    }, []),
  );
