import { memo, useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useHasActivePlan } from '@/account/plans/useActivePlan';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SCREENS } from '@/constants/screens';
import { SORT_BY } from '@/constants/sortAndRefine';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { getRefinePage } from '@/store/shared/refinePages';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { useReportBackKey } from '@/components/page/useReportBackKey';
import { AppButton } from '@/components/ui/button/AppButton';
import { IconButton } from '@/components/ui/button/IconButton';
import { getReleaseStateLabel, SortSheet } from '@/components/ui/popup/SortSheet';
import { countActiveFilters, getFilterAfterPill, getFilterWithoutChoices } from './filterPayload';
import { filterPage } from './filterPages';
import { FilterPill, PILL_HEIGHT } from './FilterPill';
import type { ShownService } from './listRequest';
import { reportExit, trackPillPress, trackActivePill } from './quickFilterEvents';
import { getActivePill, getActiveCalendarPill, hasUserServices, PILLS, type PillName } from './quickPills';

type QuickFilterBarProps = {
  /** Decides what the bar offers; see `filterPages.ts`. */
  pageName: string;
  /** The service, on a service's page. */
  selectedService?: ShownService;
};

const preferences = () => getOnboardingData(store.getState());

/** Sets the filter and sort of the list below, which loads its own titles. */
export const QuickFilterBar = memo(function QuickFilterBar({
  pageName,
  selectedService,
}: QuickFilterBarProps) {
  const navigation = useAppNavigation();
  const { end, eventName } = filterPage(pageName);
  const { sortIndex, sortType } = useSelector((state: RootState) =>
    getRefinePage(getOnboardingData(state), pageName),
  );
  const count = useSelector((state: RootState) => countActiveFilters(getOnboardingData(state), pageName));
  // The calendar has its own clear button.
  const canClear = count > 0 && end !== 'clear';
  const pills = useAvailablePills(pageName);
  const active = useActivePill(pageName);
  // A service's page starts with its films or its series.
  const lit = pills.find((name) => name === active) ?? (selectedService && getDefaultPill(selectedService));
  // This sort also narrows the list, and applies to every service.
  const releaseState = end === 'releaseStates' && getReleaseStateLabel(sortType);
  useReportBackKey(reportExit);

  useEffect(() => trackActivePill(pageName, active), [pageName, active]);

  const openRefine = () => navigation.push('Refine', { pageName, selectedService });
  const clear = () => dispatchBoth('APPLY_REFINE_FILTER', getFilterWithoutChoices(preferences(), pageName));

  const press = (name: PillName) => {
    const { calendarEvent } = PILLS[name];
    dispatchBoth('APPLY_REFINE_FILTER', getFilterAfterPill(preferences(), pageName, name, lit));
    if (pageName === SCREENS.NEW && calendarEvent) dispatchBoth(calendarEvent);
    trackPillPress(name, pageName, eventName);
  };

  const sort = (sortType: string | null, sortIndex: number) =>
    dispatchBoth('SORT_DATA', { pageName, sortType, sortIndex });
  const handleSort = (sortType: string, place: number) => {
    sort(sortType, place);
    if (pageName === SCREENS.FOR_YOU) void analyticsTracker.screenView(`/${sortType}/ForYou`, `/${sortType}`);
  };

  if (!end) return null;
  return (
    <View style={styles.bar}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.pills}
        style={styles.strip}
      >
        <AppButton
          text="Filter"
          onClick={openRefine}
          leftIcon
          leftIconPath={canClear ? IMAGES.refine_close_icon : IMAGES.refine_icon}
          leftIconColor={color.ink}
          onClear={canClear ? clear : undefined}
          badge={count > 0}
          count={count}
          buttonStyle={styles.filter}
          textStyle={styles.filterText}
        />
        {releaseState && <FilterPill text={releaseState} isOn onPress={() => sort(null, 0)} />}
        {pills.map((name) => (
          <FilterPill
            key={name}
            text={name}
            isOn={name === lit}
            onPress={() => press(name)}
            isWide={name.startsWith('My')}
          />
        ))}
      </ScrollView>
      {end === 'clear' ? (
        <IconButton
          source={IMAGES.clearIconGreen}
          accessibilityLabel="Clear filters"
          onPress={clearCalendarFilters}
          style={[styles.end, styles.circle]}
        />
      ) : (
        <SortSheet
          providers={end === 'releaseStates'}
          selectedSortIndex={sortIndex}
          handleSort={handleSort}
          handleSortClear={() => sort(SORT_BY.RELEVANCE, 0)}
          style={styles.end}
        />
      )}
    </View>
  );
});

function clearCalendarFilters(): void {
  dispatchBoth('UNSELECT_ALL_LANGUAGES');
  // With `pageName`, this leaves the user's own services alone.
  dispatchBoth('UNSELECT_ALL_PROVIDERS', { pageName: SCREENS.NEW });
  dispatchBoth('SELECT_ALL_SHOWS_AND_MOVIES');
  dispatchBoth('UNSELECT_ALL_DEFAULT');
}

const getDefaultPill = ({ isAboutShows }: ShownService): PillName => (isAboutShows ? 'Shows' : 'Movies');

/** Returns the pills that apply to this user. */
function useAvailablePills(pageName: string): PillName[] {
  const hasPlan = useHasActivePlan();
  const hasServices = useSelector(hasUserServices);
  return filterPage(pageName).pills.filter(
    (name) => (name !== 'My Subscription' || hasPlan) && (name !== 'My Providers' || hasServices),
  );
}

const useActivePill = (pageName: string): PillName | undefined =>
  useSelector((state: RootState) =>
    pageName === SCREENS.NEW
      ? getActiveCalendarPill(getOnboardingData(state).newRefine.streamingNow)
      : getActivePill(state, pageName),
  );

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', minHeight: PILL_HEIGHT },
  strip: { flex: 1 },
  pills: { alignItems: 'center', gap: moderateScale(8), paddingHorizontal: PAGE_MARGIN },
  filter: {
    width: moderateScale(94),
    height: PILL_HEIGHT,
    paddingHorizontal: moderateScale(6),
    backgroundColor: color.activeText,
  },
  filterText: { color: color.background, fontSize: moderateScale(12) },
  end: { marginLeft: moderateScale(10), marginRight: PAGE_MARGIN, backgroundColor: color.card },
  circle: { width: PILL_HEIGHT, height: PILL_HEIGHT, borderRadius: PILL_HEIGHT / 2 },
});
