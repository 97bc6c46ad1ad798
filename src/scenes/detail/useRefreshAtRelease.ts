import { useEffect, useMemo } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { parseDate } from '@/constants/parseDate';
import type { TitleRecord } from '@/constants/records';
import { useAppReturnCount } from '@/platform/useAppReturnCount';
import { SECOND } from '@/utils/dates';
import { getUpcomingReleaseDate, getActiveShowings, getFutureStartDate } from '@/utils/title/showings';
import { refreshTitle } from './loadTitleDetail';
import { usePageState, useTitlePage } from './TitlePageContext';

/** A longer timeout would overflow, and end at once. */
const MAX_TIMEOUT = 2 ** 31 - 1;

/** Returns when the title comes out or another service starts to show it, whichever is first. */
function nextAvailableFrom(title: TitleRecord): number | undefined {
  const dates = [
    getUpcomingReleaseDate(title),
    ...getActiveShowings(title).map((showing) => getFutureStartDate(showing, title)),
  ];
  const times = dates.flatMap((date) => parseDate(date)?.getTime() ?? []);
  return times.length > 0 ? Math.min(...times) : undefined;
}

/** Reloads the title when it comes out while its page is open. Only then does the server say how it plays. */
export function useRefreshAtRelease(): void {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const isFullScreen = usePageState((state) => state.isFullScreen);
  const isReading = useIsFocused() && !isFullScreen;
  const start = useMemo(() => nextAvailableFrom(title), [title]);
  // Timers don't run while the phone sleeps, so check again on return.
  const returns = useAppReturnCount();
  useEffect(() => {
    if (!start || !isReading) return undefined;
    const renew = () => Date.now() >= start && void refreshTitle(page);
    const timer = setTimeout(renew, Math.min(Math.max(start - Date.now(), 0) + SECOND, MAX_TIMEOUT));
    return () => clearTimeout(timer);
  }, [page, start, isReading, returns]);
}
