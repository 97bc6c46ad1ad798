import { memo } from 'react';
import type { CrewOption } from '@/store/types';
import { color } from '@/theme/colors';
import { useAppNavigation } from '@/utils/appNavigation';
import { PeoplePicker } from './PeoplePicker';
import { PersonPickerTile } from './PersonPickerTile';
import type { OptionTileProps } from './PickerGrid';

export function CrewPickerScreen() {
  const navigation = useAppNavigation();
  return (
    <PeoplePicker
      kind="onboardCrews"
      title="Select your favourite filmmakers!"
      section="Crew"
      view="/preferencescrews"
      Tile={FilmMakerTile}
      openNext={() => navigation.navigate('ProviderSelectionScreen', { routeName: 'Crew' })}
    />
  );
}

const FilmMakerTile = memo(function FilmMakerTile({
  option,
  isChosen,
  onPress,
}: OptionTileProps<CrewOption>) {
  return (
    <PersonPickerTile
      name={option.crew}
      imageUrl={option.crew_url}
      isSelected={isChosen}
      activeTextColor={color.activeText}
      onPress={() => onPress(option)}
    />
  );
});
