import { memo, useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SCREENS } from '@/constants/screens';
import { SORT_BY } from '@/constants/sortAndRefine';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { getFilterState } from '@/store/shared/refinePages';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { useBackKeyWithReport } from '@/components/page/useBackKeyWithReport';
import { AppButton } from '@/components/ui/button/AppButton';
import { ArrowButton } from '@/components/ui/button/ArrowButton';
import { IconButton } from '@/components/ui/button/IconButton';
import { getReleaseStateLabel, SortSheet } from '@/components/ui/popup/SortSheet';
import { countActiveFilterPanes, getFilterAfterPillTap, getFilterWithPillsOnly } from './filterPayload';
import { getFilterConfig } from './filterConfig';
import { FilterPill, PILL_HEIGHT } from './FilterPill';
import type { SelectedService } from './listRequest';
import { reportServicePageExit, reportPillClick, reportActivePill } from './quickFilterEvents';
import {
  getActivePill,
  getActiveCalendarPill,
  canFilterByUserServices,
  PILLS,
  type PillName,
} from './quickPills';

type QuickFilterBarProps = {
  /** Decides what the bar offers; see `filterConfig.ts`. */
  pageName: string;
  /** The service that the page is about, if any. */
  selectedService?: SelectedService;
};

const getPreferences = () => getOnboardingData(store.getState());

/** Sets the filter and sort order of the list below, which loads its own titles. */
export const QuickFilterBar = memo(function QuickFilterBar({
  pageName,
  selectedService,
}: QuickFilterBarProps) {
  const navigation = useAppNavigation();
  const { endControl, analyticsName } = getFilterConfig(pageName);
  const { sortIndex, sortType } = useSelector((state: RootState) =>
    getFilterState(getOnboardingData(state), pageName),
  );
  const filterCount = useSelector((state: RootState) =>
    countActiveFilterPanes(getOnboardingData(state), pageName),
  );
  const pills = useAvailablePills(pageName);
  const activePill = useActivePill(pageName);
  // If no pill is active, a service's page lists either films or series, so highlight the pill for those.
  const highlightedPill =
    pills.find((name) => name === activePill) ?? (selectedService && getDefaultPill(selectedService));
  // The selected release state gets a pill, because it stays selected when the user opens another service.
  const releaseStateLabel = endControl === 'releaseStates' && getReleaseStateLabel(sortType);
  useBackKeyWithReport(reportServicePageExit);

  useEffect(() => reportActivePill(pageName, activePill), [pageName, activePill]);

  const openRefine = () => navigation.push('Refine', { pageName, selectedService });
  const clearRefineChoices = () =>
    dispatchBoth('APPLY_REFINE_FILTER', getFilterWithPillsOnly(getPreferences(), pageName));

  const handlePillPress = (name: PillName) => {
    const { calendarAction } = PILLS[name];
    dispatchBoth(
      'APPLY_REFINE_FILTER',
      getFilterAfterPillTap(getPreferences(), pageName, { tappedPill: name, activePill: highlightedPill }),
    );
    if (pageName === SCREENS.NEW && calendarAction) dispatchBoth(calendarAction);
    reportPillClick(name, pageName, analyticsName);
  };

  const applySort = (sortType: string | null, sortIndex: number) =>
    dispatchBoth('SORT_DATA', { pageName, sortType, sortIndex });
  const clearReleaseState = () => applySort(null, 0);
  const handleSort = (sortType: string, index: number) => {
    applySort(sortType, index);
    if (pageName === SCREENS.FOR_YOU) void analyticsTracker.screenView(`/${sortType}/ForYou`, `/${sortType}`);
  };

  const hasFilter = filterCount > 0;
  const filterButton = {
    text: 'Filter',
    onClick: openRefine,
    leftIcon: true,
    badge: hasFilter,
    count: filterCount,
    buttonStyle: styles.filter,
    textStyle: styles.filterText,
  };

  if (!endControl) return null;
  return (
    <View style={styles.bar}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.pills}
        style={styles.strip}
      >
        {/* The calendar has a separate clear button, so its filter button doesn't need one. */}
        {endControl === 'clear' ? (
          <ArrowButton {...filterButton} leftIconPath={IMAGES.refine_icon} />
        ) : (
          <AppButton
            {...filterButton}
            leftIconPath={hasFilter ? IMAGES.refine_close_icon : IMAGES.refine_icon}
            leftIconColor={color.black}
            onClear={hasFilter ? clearRefineChoices : undefined}
          />
        )}
        {releaseStateLabel && <FilterPill text={releaseStateLabel} isActive onPress={clearReleaseState} />}
        {pills.map((name) => (
          <FilterPill
            key={name}
            text={name}
            isActive={name === highlightedPill}
            onPress={() => handlePillPress(name)}
            isWide={name.startsWith('My')}
          />
        ))}
      </ScrollView>
      {endControl === 'clear' ? (
        <IconButton
          source={IMAGES.clearIconGreen}
          accessibilityLabel="Clear filters"
          onPress={clearCalendarFilters}
          style={[styles.endControl, styles.clearButton]}
        />
      ) : (
        <SortSheet
          providers={endControl === 'releaseStates'}
          selectedSortIndex={sortIndex}
          handleSort={handleSort}
          handleSortClear={() => applySort(SORT_BY.RELEVANCE, 0)}
          style={styles.endControl}
        />
      )}
    </View>
  );
});

function clearCalendarFilters(): void {
  dispatchBoth('UNSELECT_ALL_LANGUAGES');
  // Without `pageName`, this would also clear the user's preferred services.
  dispatchBoth('UNSELECT_ALL_PROVIDERS', { pageName: SCREENS.NEW });
  dispatchBoth('SELECT_ALL_SHOWS_AND_MOVIES');
  dispatchBoth('UNSELECT_ALL_DEFAULT');
}

const getDefaultPill = ({ listsShows }: SelectedService): PillName => (listsShows ? 'Shows' : 'Movies');

function useAvailablePills(pageName: string): PillName[] {
  const hasPlan = useHasActiveOrLoadingPlan();
  const canFilterByServices = useSelector(canFilterByUserServices);
  return getFilterConfig(pageName).pills.filter(
    (name) => (name !== 'My Subscription' || hasPlan) && (name !== 'My Providers' || canFilterByServices),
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
  endControl: { marginLeft: moderateScale(10), marginRight: PAGE_MARGIN, backgroundColor: color.card },
  clearButton: { width: PILL_HEIGHT, height: PILL_HEIGHT, borderRadius: PILL_HEIGHT / 2 },
});
