import { memo } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { CastOption } from '@/store/types';
import { color } from '@/theme/colors';
import { useAppNavigation } from '@/utils/appNavigation';
import { PeoplePicker } from './PeoplePicker';
import { PersonPickerTile } from './PersonPickerTile';
import type { OptionTileProps } from './PickerGrid';

export function CastPickerScreen() {
  const navigation = useAppNavigation();
  return (
    <PeoplePicker
      kind="onboardCasts"
      title="Select the actors you love!"
      section="Cast"
      view="/preferencescasts"
      Tile={ActorTile}
      onTap={reportTap}
      openNext={() => navigation.navigate('Crew')}
    />
  );
}

const reportTap = () => analyticsTracker.trackAppsFlyerEvents('actor_preferences_shared');

const ActorTile = memo(function ActorTile({ option, isChosen, onPress }: OptionTileProps<CastOption>) {
  return (
    <PersonPickerTile
      name={option.name}
      imageUrl={option.image_url}
      isSelected={isChosen}
      activeTextColor={color.activeText}
      onPress={() => onPress(option)}
    />
  );
});
