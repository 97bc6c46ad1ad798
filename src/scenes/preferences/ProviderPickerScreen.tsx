import { memo, useCallback, useEffect } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { useSelector } from 'react-redux';
import { useSubscribedServiceCheck } from '@/account/plans/useActivePlan';
import { getPreferredProvidersByName } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SelectableChip } from '@/components/ui/button/SelectableChip';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { ProviderOption } from '@/store/types';
import { Scale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { getLogoUrl } from '@/utils/imageUrls';
import { commaSeparatedValues } from '@/utils/values';
import { PickerGrid, type OptionTileProps } from './page/PickerGrid';
import { PickerPage } from './page/PickerPage';
import { loadNextOptionsPage, useOptionLoader } from './useOptionLoader';
import { usePicker } from './usePicker';
import { useReportPickerVisit } from './useReportPickerVisit';

/** Narrower screens only get one column, because with two, longer names would break in the middle of a word. */
const MIN_TWO_COLUMN_WIDTH = 320;

export function ProviderPickerScreen() {
  const navigation = useAppNavigation();
  const picker = usePicker('ottProviders');
  const optionLoader = useOptionLoader('ottProviders', { module_name: 'Providers' });
  const isLoadingMore = useSelector((state: RootState) => getOnboardingData(state).ottProviders.loadMore);
  const isInPlan = useServiceInPlanCheck();
  const { fontScale } = useWindowDimensions();
  const { load } = optionLoader;
  const { isInSettings, availableOptions, selected, changeSelection } = picker;

  const reportSelection = useCallback(
    (eventAction: string, services: ProviderOption[]) => {
      const names = commaSeparatedValues(services, 'provider');
      analyticsTracker.track(isInSettings ? 'settings_providers' : 'onboarding_providers', {
        eventAction,
        eventLabel: names,
        eventValue: services.length,
      });
      analyticsTracker.setAnalyticsUserProperties({ preferredProviders: names });
    },
    [isInSettings],
  );

  useEffect(() => {
    const { selectedProviders } = getOnboardingData(store.getState()).ottProviders;
    analyticsTracker.setAnalyticsUserProperties({
      preferredProviders: getPreferredProvidersByName(selectedProviders),
    });
  }, [selected, availableOptions]);
  useEffect(() => {
    if (!getOnboardingData(store.getState()).ottProviders.data.length) void load();
  }, [load]);
  useReportPickerVisit(isInSettings ? 'streamingservices' : 'preferenceproviders');

  const toggleOption = useCallback(
    (option: ProviderOption) => {
      const newSelection = changeSelection({ type: 'optionPressed', option });
      reportSelection(newSelection.includes(option) ? 'select' : 'deselect', newSelection);
    },
    [changeSelection, reportSelection],
  );
  const toggleAll = () => {
    const newSelection = changeSelection({ type: 'selectAllPressed' });
    reportSelection(newSelection.length ? 'select_all' : 'unselect_all', newSelection);
  };
  const loadMore = () => {
    const page = loadNextOptionsPage('ottProviders', optionLoader.lastRequestedPage);
    if (!page) return;
    void analyticsTracker.screenView(`/preferenceproviders/${page}/`, '/preferenceproviders////');
    reportSelection('show_more', selected);
  };
  const confirm = () =>
    picker.confirm({
      report: (services) => reportSelection('select', services),
      openNext: () => navigation.navigate('RecommendationsLoadingScreen', { userPreferences: false }),
    });

  return (
    <PickerPage
      picker={picker}
      list={optionLoader}
      title="Mere Pass ____ Hai"
      subTitle="Choose now. Change later."
      hideSwitch={!availableOptions.length}
      onToggleAll={toggleAll}
      onConfirm={confirm}
      confirmText="Show Recommendations"
    >
      <PickerGrid
        picker={picker}
        Tile={ProviderTile}
        columns={Scale.screenWidth < MIN_TWO_COLUMN_WIDTH * fontScale ? 1 : 2}
        isAlwaysSelected={isInPlan}
        onPress={toggleOption}
        onEndReached={loadMore}
        endThreshold={0.5}
        isLoadingMore={isLoadingMore}
      />
    </PickerPage>
  );
}

/** Services in the user's plans always appear selected, even if the user hasn't selected them. */
function useServiceInPlanCheck() {
  const hasService = useSubscribedServiceCheck();
  return useCallback(({ provider: name }: ProviderOption) => hasService({ name }), [hasService]);
}

const ProviderTile = memo(function ProviderTile({
  option,
  isSelected,
  onPress,
}: OptionTileProps<ProviderOption>) {
  return (
    <SelectableChip
      title={option.provider ?? ''}
      icon={getLogoUrl(option)}
      enabled={isSelected}
      onPress={() => onPress(option)}
      buttonStyle={styles.chip}
    />
  );
});

const styles = StyleSheet.create({
  chip: { alignSelf: 'stretch', width: 'auto' },
});
