import { memo, useCallback, useEffect } from 'react';
import { useSelector } from 'react-redux';
import { hasPeopleForSelectedLanguages } from '@/account/preferences/optionLists';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import type { CastOption, CrewOption } from '@/store/types';
import { color } from '@/theme/colors';
import { commaSeparatedValues } from '@/utils/values';
import { PersonPickerTile } from './page/PersonPickerTile';
import { PickerGrid, type OptionTileProps } from './page/PickerGrid';
import { PickerPage } from './page/PickerPage';
import type { OptionTypes, PeopleKind } from './preferenceKinds';
import { loadNextOptionsPage, useOptionLoader } from './useOptionLoader';
import { usePicker } from './usePicker';

type PeoplePickerProps<Kind extends PeopleKind> = {
  kind: Kind;
  title: string;
  /** The server's name for this list of people. */
  section: 'Cast' | 'Crew';
  screenViewPath: string;
  onPersonPress?: () => void;
  openNext: () => void;
};

/** In the settings, filmmakers are only reloaded if the languages have changed. Actors are always reloaded. */
const shouldKeepList = (kind: PeopleKind, isInSettings: boolean): boolean =>
  kind === 'onboardCrews' && isInSettings && hasPeopleForSelectedLanguages(kind);

/** Lets users choose actors or filmmakers. The options depend on the selected languages. */
export function PeoplePicker<Kind extends PeopleKind>({
  kind,
  title,
  section,
  screenViewPath,
  onPersonPress,
  openNext,
}: PeoplePickerProps<Kind>) {
  const picker = usePicker(kind);
  const optionLoader = useOptionLoader(kind, { module_name: 'Onboarding', section });
  const isLoadingMore = useSelector((state: RootState) => getOnboardingData(state)[kind].loadMore);
  const { load } = optionLoader;
  const { isInSettings, changeSelection } = picker;

  useEffect(() => void analyticsTracker.screenView(screenViewPath), [screenViewPath]);
  // Reload the people when the languages change, because at startup, the app may only select the region's languages
  // after this page has opened.
  const languageNames = useSelector((state: RootState) =>
    commaSeparatedValues(getOnboardingData(state).languages.selectedLanguages, 'language'),
  );
  useEffect(() => {
    if (!shouldKeepList(kind, isInSettings)) void load();
  }, [kind, isInSettings, load, languageNames]);

  const toggleOption = useCallback(
    (option: OptionTypes[Kind]) => {
      changeSelection({ type: 'optionPressed', option });
      onPersonPress?.();
    },
    [changeSelection, onPersonPress],
  );

  return (
    <PickerPage
      picker={picker}
      list={optionLoader}
      title={title}
      subTitle="Based on your choice"
      hideSwitch={!picker.availableOptions.length}
      onConfirm={() => picker.confirm({ openNext })}
    >
      <PickerGrid
        picker={picker}
        Tile={PersonTile}
        onPress={toggleOption}
        columns={3}
        onEndReached={() => loadNextOptionsPage(kind, optionLoader.lastRequestedPage)}
        endThreshold={0.3}
        isLoadingMore={isLoadingMore}
      />
    </PickerPage>
  );
}

const PersonTile = memo(function PersonTile({
  option,
  isSelected,
  onPress,
}: OptionTileProps<CastOption & CrewOption>) {
  return (
    <PersonPickerTile
      name={option.name ?? option.crew}
      imageUrl={option.image_url ?? option.crew_url}
      isSelected={isSelected}
      activeTextColor={color.activeText}
      onPress={() => onPress(option)}
    />
  );
});
