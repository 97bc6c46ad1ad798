import { useAppNavigation } from '@/utils/appNavigation';
import { PeoplePicker } from './PeoplePicker';

export function CrewPickerScreen() {
  const navigation = useAppNavigation();
  return (
    <PeoplePicker
      kind="onboardCrews"
      title="Select your favourite filmmakers!"
      section="Crew"
      screenViewPath="/preferencescrews"
      openNext={() => navigation.navigate('ProviderSelectionScreen', { routeName: 'Crew' })}
    />
  );
}
