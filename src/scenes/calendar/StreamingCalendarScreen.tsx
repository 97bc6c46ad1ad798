import { useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FeedSkeleton } from '@/components/feed/FeedSkeleton';
import { isExcludedFromList } from '@/components/feed/isExcludedFromList';
import { RecommendationFeedList } from '@/components/feed/RecommendationFeedList';
import { NoMatchingTitles } from '@/components/filter/NoMatchingTitles';
import { QuickFilterBar } from '@/components/filter/QuickFilterBar';
import { ErrorView } from '@/components/page/error/ErrorView';
import { MainHeader } from '@/components/page/header/MainHeader';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { useContextStore } from '@/context-store/StoreProvider';
import type { StoreState } from '@/context-store/types';
import { moderateScale } from '@/theme/scale';
import { groupByWeek, toDayNumber, getDeviceUtcOffset } from './calendarWeeks';
import { useCalendar } from './useCalendar';
import { WeekAccordionHeader } from './WeekAccordionHeader';

const NO_TITLES: TitleRecord[] = [];
const selectTitles = ({ recommendationsForStreamingNow: { data } }: StoreState) =>
  ('filteredData' in data && data.filteredData) || NO_TITLES;

export function StreamingCalendarScreen() {
  const { status, tryAgain, refresh, isRefreshing } = useCalendar();
  const { weeks, entries, getWeekName } = useWeeks();
  return (
    <ScreenBackground edges="bottom">
      <MainHeader route="New" />
      <QuickFilterBar pageName={SCREENS.NEW} />
      <View style={styles.body}>
        {status === 'loading' && <FeedSkeleton filter hasHeadings />}
        {status === 'failed' && <ErrorView errorKey="calendarerror" handleTryAgain={tryAgain} />}
        {status === 'loaded' && weeks.length === 0 && <NoMatchingTitles />}
        {status === 'loaded' && weeks.length > 0 && (
          <RecommendationFeedList
            pageName={SCREENS.NEW}
            data={entries}
            getCalendarWeek={getWeekName}
            hideBottomTab
            isRefresh={isRefreshing}
            handleOnRefresh={refresh}
          />
        )}
      </View>
    </ScreenBackground>
  );
}

/** Groups the titles by week, with a heading above each group. Last week's titles are collapsed at first. */
function useWeeks() {
  const [isLastWeekOpen, setIsLastWeekOpen] = useState(false);
  const titles = useContextStore(selectTitles);
  const exclusionKey = useContextStore((state) =>
    selectTitles(state)
      .map((title) => isExcludedFromList(title, SCREENS.NEW))
      .join(),
  );
  const today = toDayNumber(new Date(), getDeviceUtcOffset);
  // eslint-disable-next-line react-hooks/exhaustive-deps -- hiding or disliking mutates the titles, which only `exclusionKey` reveals
  const weeks = useMemo(() => groupByWeek(titles, today, getDeviceUtcOffset), [titles, exclusionKey, today]);

  const entries = useMemo(
    () =>
      weeks.flatMap(({ name, dateRange, titles: weekTitles }) => {
        const isCollapsible = name === 'Released last week';
        const heading = (
          <WeekAccordionHeader
            title={name}
            date={dateRange}
            expand={isCollapsible ? isLastWeekOpen : undefined}
            handleAccordion={() => setIsLastWeekOpen((isOpen) => !isOpen)}
          />
        );
        return [{ heading }, ...(isCollapsible && !isLastWeekOpen ? [] : weekTitles)];
      }),
    [weeks, isLastWeekOpen],
  );
  const getWeekName = useCallback(
    (title: TitleRecord) => weeks.find((week) => week.titles.includes(title))?.name,
    [weeks],
  );
  return { weeks, entries, getWeekName };
}

const styles = StyleSheet.create({
  body: { flex: 1, marginTop: moderateScale(10) },
});
