import { memo, useCallback, useEffect } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { SelectableImageCard } from './page/SelectableImageCard';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { GenreOption } from '@/store/types';
import { useAppNavigation } from '@/utils/appNavigation';
import { PickerGrid, type OptionTileProps } from './page/PickerGrid';
import { PickerPage } from './page/PickerPage';
import { useOptionLoader } from './useOptionLoader';
import { usePicker } from './usePicker';
import { useReportPickerVisit } from './useReportPickerVisit';

export function GenrePickerScreen() {
  const navigation = useAppNavigation();
  const picker = usePicker('onboardGenres');
  const optionLoader = useOptionLoader('onboardGenres');
  const { load } = optionLoader;
  const { isInSettings, changeSelection } = picker;
  useReportPickerVisit(isInSettings ? 'genres' : 'preferencesgenres');

  useEffect(() => {
    // The app usually loads the genres on startup.
    if (!getOnboardingData(store.getState()).onboardGenres.data.length) void load();
  }, [load]);

  const toggleOption = useCallback(
    (option: GenreOption) => {
      changeSelection({ type: 'optionPressed', option });
      analyticsTracker.trackAppsFlyerEvents('genre_preferences_shared');
    },
    [changeSelection],
  );

  return (
    <PickerPage
      picker={picker}
      list={optionLoader}
      title="Watch By Genres"
      subTitle="Based on your moods"
      onConfirm={() => picker.confirm({ openNext: () => navigation.navigate('Cast') })}
    >
      <PickerGrid picker={picker} Tile={GenreTile} onPress={toggleOption} />
    </PickerPage>
  );
}

const GenreTile = memo(function GenreTile({ option, isSelected, onPress }: OptionTileProps<GenreOption>) {
  return (
    <SelectableImageCard
      name={option.name}
      imageUrl={option.icon_url}
      isSelected={isSelected}
      onPress={() => onPress(option)}
    />
  );
});
