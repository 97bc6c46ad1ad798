import { useEffect, useMemo } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { readDate } from '@/constants/readDate';
import type { TitleRecord } from '@/constants/records';
import { useReturns } from '@/platform/useReturns';
import { SECOND } from '@/utils/dates';
import { comesOutOn, openShowings, showsFrom } from '@/utils/title/showings';
import { renewTitle } from './loadTitleDetail';
import { usePageState, useTitlePage } from './TitlePageContext';

/** A longer timeout would overflow, and end at once. */
const LONGEST_WAIT = 2 ** 31 - 1;

/** Returns when the title comes out or another service starts to show it, whichever is first. */
function nextStart(title: TitleRecord): number | undefined {
  const dates = [comesOutOn(title), ...openShowings(title).map((showing) => showsFrom(showing, title))];
  const times = dates.flatMap((date) => readDate(date)?.getTime() ?? []);
  return times.length > 0 ? Math.min(...times) : undefined;
}

/** Reloads the title when it comes out while its page is open. Only then does the server say how it plays. */
export function useRenewalAtStart(): void {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const isFullScreen = usePageState((state) => state.isFullScreen);
  const isReading = useIsFocused() && !isFullScreen;
  const start = useMemo(() => nextStart(title), [title]);
  // Timers don't run while the phone sleeps, so check again on return.
  const returns = useReturns();
  useEffect(() => {
    if (!start || !isReading) return undefined;
    const renew = () => Date.now() >= start && void renewTitle(page);
    const timer = setTimeout(renew, Math.min(Math.max(start - Date.now(), 0) + SECOND, LONGEST_WAIT));
    return () => clearTimeout(timer);
  }, [page, start, isReading, returns]);
}
