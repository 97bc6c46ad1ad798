import { useCallback } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { setStatusBarContent } from '@/platform/statusBar';

/** The time and the signs beside it are dark while this white page is on top. */
export const useDarkStatusBar = (): void =>
  useFocusEffect(
    useCallback(() => {
      setStatusBarContent('dark');
      return () => setStatusBarContent('light');
    }, []),
  );
