import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { getPendingFilter } from '@/components/filter/filterPayload';
import { getFilterConfig } from '@/components/filter/filterConfig';
import { BaseContainer } from '@/components/page/BaseContainer';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { AppButton } from '@/components/ui/button/AppButton';
import { ArrowButton } from '@/components/ui/button/ArrowButton';
import { ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { SCREENS } from '@/constants/screens';
import { REFINE_DETAILS_SCREENS as TYPES } from '@/constants/sortAndRefine';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import { getOnboardingData } from '@/store/selectors';
import { getFilterState } from '@/store/shared/refinePages';
import { store } from '@/store/store';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { reportFilterClick } from './refineEvents';
import { RefineHeader } from './RefineHeader';
import { RefinePane } from './RefinePane';
import { RefineTypeMenu } from './RefineTypeMenu';
import { getRefineOptions, areAllSelected, REFINE_TYPES, getVisibleType } from './refineTypes';

/** Filters the list on the page that opened this one. The selection takes effect when the user taps "Filter". */
export function RefineScreen() {
  const navigation = useAppNavigation();
  const { pageName = '', selectedService } = usePageParams<'Refine'>();
  const state = useSelector(getOnboardingData);
  const services = useContextStore((context) => context.streamingServices);
  const type = getVisibleType(pageName, getFilterState(state, pageName).selectedType);

  const canSelectAll =
    type !== TYPES.RUNTIME_MINUTES && getRefineOptions(type, pageName, state, services).length > 0;

  const reportRefineView = useEffectEvent(() => analyticsTracker.screenView(`/refine/${type}`));
  useEffect(() => {
    void reportRefineView();
    // Discard languages that were selected earlier but never applied. This doesn't affect the calendar.
    dispatchBoth('LOAD_SELECTED_LANGUAGES');
  }, []);

  const selectType = (newType: string) => dispatchBoth('SELECTED_REFINE_TYPE', newType);
  useEffect(() => {
    // Remember the type, so that this screen opens with it next time, even from another page that offers it.
    dispatchBoth('SELECTED_REFINE_TYPE', type);
    const viewName = REFINE_TYPES[type]?.screenViewName;
    if (viewName) void analyticsTracker.screenView(`/${viewName}/${pageName}`, `/${viewName}`);
  }, [type, pageName]);

  const selectAll = () => {
    const listOfProviders = services.data;
    if (pageName !== SCREENS.NEW)
      dispatchBoth('SELECT_ALL_CHOSEN_VALUES', { pageName, listOfProviders, selectedRefineType: type });
    else if (type === TYPES.LANGUAGES) dispatchBoth('SELECT_ALL_LANGUAGES');
    else dispatchBoth('SELECT_ALL_PROVIDERS', { pageName, listOfProviders });
    const eventAction = pageName === SCREENS.NEW ? type : `/${pageName}/${type}`;
    analyticsTracker.track('refine_select_all', { eventAction });
  };

  const clear = () => {
    if (pageName !== SCREENS.NEW)
      dispatchBoth('CLEAR_ALL_CHOSEN_VALUES', { pageName, selectedRefineType: type });
    else if (type === TYPES.LANGUAGES) dispatchBoth('UNSELECT_ALL_LANGUAGES');
    else dispatchBoth('UNSELECT_ALL_PROVIDERS', { pageName });
    const path = pageName === SCREENS.NEW ? '/streaming_calendar' : `/${pageName}`;
    analyticsTracker.track('refine_clear', { eventAction: `${path}/${type}` });
  };

  const apply = () => {
    dispatchBoth('APPLY_REFINE_FILTER', getPendingFilter(getOnboardingData(store.getState()), pageName));
    // The calendar reloads when it's in front again.
    if (pageName === SCREENS.NEW) dispatchBoth('APPLY_FILTER_FOR_STREAMING_NOW');
    reportFilterClick(pageName);
    navigation.goBack();
  };

  const FilterButton = pageName === SCREENS.NEW ? ArrowButton : AppButton;
  return (
    <BaseContainer
      background={
        <View style={styles.background}>
          <Image source={IMAGES.onboardTopBackgroundImage} contentFit="cover" style={styles.topImage} />
        </View>
      }
    >
      <View style={styles.page}>
        <ScreenHeader title="Filter">
          {canSelectAll && (
            <RefineHeader
              showClearOption={areAllSelected(type, pageName, state, services)}
              handleSelectAll={selectAll}
              handleClearAction={clear}
            />
          )}
        </ScreenHeader>
        <View style={styles.body}>
          <View style={styles.menu}>
            <RefineTypeMenu
              types={getFilterConfig(pageName).refineTypes}
              currentType={type}
              onSelect={selectType}
            />
          </View>
          <View style={styles.pane}>
            <RefinePane key={type} type={type} pageName={pageName} selectedService={selectedService} />
          </View>
        </View>
        <FilterButton
          text="Filter"
          onClick={apply}
          buttonStyle={styles.filterButton}
          textStyle={styles.filterButtonText}
        />
      </View>
    </BaseContainer>
  );
}

const styles = StyleSheet.create({
  background: { ...StyleSheet.absoluteFill, backgroundColor: color.header },
  page: { flex: 1 },
  topImage: { position: 'absolute', top: 0, left: 0, width: '100%', height: '20%' },
  body: { flex: 1, flexDirection: 'row' },
  menu: { flex: 2.8 },
  // The chips have their own margin.
  pane: { flex: 3.2, marginRight: PAGE_MARGIN - moderateScale(5) },
  filterButton: {
    ...ROUNDED_ENDS,
    alignSelf: 'center',
    width: moderateScale(165),
    height: moderateScale(45),
    margin: 15,
    backgroundColor: color.accent,
  },
  filterButtonText: { color: color.black },
});
