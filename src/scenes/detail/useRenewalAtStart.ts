import { useEffect, useMemo } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { readDate } from '@/constants/readDate';
import type { TitleRecord } from '@/constants/records';
import { useReturns } from '@/platform/useReturns';
import { SECOND } from '@/utils/dates';
import { comesOutOn, openShowings, showsFrom } from '@/utils/title/showings';
import { renewTitle } from './loadTitleDetail';
import { usePageState, useTitlePage } from './TitlePageContext';

/** A longer wait would end at once. */
const LONGEST_WAIT = 2 ** 31 - 1;

/** When the title comes out, or comes to one more service. */
function nextStart(title: TitleRecord): number | undefined {
  const dates = [comesOutOn(title), ...openShowings(title).map((showing) => showsFrom(showing, title))];
  const times = dates.flatMap((date) => readDate(date)?.getTime() ?? []);
  return times.length > 0 ? Math.min(...times) : undefined;
}

/** Somebody can have the page open when its title comes out. Only then does the server say how it plays. */
export function useRenewalAtStart(): void {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const isFullScreen = usePageState((state) => state.isFullScreen);
  const isReading = useIsFocused() && !isFullScreen;
  const start = useMemo(() => nextStart(title), [title]);
  // A phone that sleeps runs no timers.
  const returns = useReturns();
  useEffect(() => {
    if (!start || !isReading) return undefined;
    const renew = () => Date.now() >= start && void renewTitle(page);
    const timer = setTimeout(renew, Math.min(Math.max(start - Date.now(), 0) + SECOND, LONGEST_WAIT));
    return () => clearTimeout(timer);
  }, [page, start, isReading, returns]);
}
