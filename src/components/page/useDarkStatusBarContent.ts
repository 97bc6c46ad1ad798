import { useCallback } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { setStatusBarContent } from '@/platform/statusBar';

/** Briefly 2 when one white page opens over another, because the new page gains focus before the old one loses it. */
let whitePageCount = 0;

function changeWhitePageCount(change: 1 | -1): void {
  whitePageCount += change;
  setStatusBarContent(whitePageCount ? 'dark' : 'light');
}

/** Makes the status bar text and icons dark while this white page is in front. */
export const useDarkStatusBarContent = (): void =>
  useFocusEffect(
    useCallback(() => {
      changeWhitePageCount(1);
      return () => changeWhitePageCount(-1);
    }, []),
  );
