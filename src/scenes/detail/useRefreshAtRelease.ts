import { useEffect, useMemo } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { parseDate } from '@/constants/parseDate';
import type { TitleRecord } from '@/constants/records';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { SECOND } from '@/utils/dates';
import {
  getUpcomingReleaseDate,
  getActiveWatchOptions,
  getFutureStartDate,
} from '@/utils/title/watchOptions';
import { refreshTitle } from './loadTitleDetail';
import { usePageState, useTitlePage } from './TitlePageContext';

/** `setTimeout` overflows if the delay is longer, and then fires immediately. */
const MAX_TIMEOUT = 2 ** 31 - 1;

/** Returns the time when the title is released or another service starts showing it, whichever comes first. */
function getNextAvailabilityTime(title: TitleRecord): number | undefined {
  const dates = [
    getUpcomingReleaseDate(title),
    ...getActiveWatchOptions(title).map((watchOption) => getFutureStartDate(watchOption, title)),
  ];
  const times = dates.flatMap((date) => parseDate(date)?.getTime() ?? []);
  return times.length > 0 ? Math.min(...times) : undefined;
}

/**
 * Reloads the open title when it becomes available on a service, because only then does the server say how to play it
 * there.
 */
export function useRefreshAtRelease(): void {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const isFullScreen = usePageState((state) => state.isFullScreen);
  const isPageVisible = useIsFocused() && !isFullScreen;
  const availableFrom = useMemo(() => getNextAvailabilityTime(title), [title]);
  // Timers don't run while the phone sleeps, so check again on return.
  const returnCount = useAppReturnCount();
  useEffect(() => {
    if (!availableFrom || !isPageVisible) return undefined;
    const refreshIfAvailable = () => Date.now() >= availableFrom && void refreshTitle(page);
    const timer = setTimeout(
      refreshIfAvailable,
      Math.min(Math.max(availableFrom - Date.now(), 0) + SECOND, MAX_TIMEOUT),
    );
    return () => clearTimeout(timer);
  }, [page, availableFrom, isPageVisible, returnCount]);
}
