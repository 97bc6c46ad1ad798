import { analyticsTracker } from '@/analytics/analyticsTracker';
import { useAppNavigation } from '@/utils/appNavigation';
import { PeoplePicker } from './PeoplePicker';

export function CastPickerScreen() {
  const navigation = useAppNavigation();
  return (
    <PeoplePicker
      kind="onboardCasts"
      title="Select the actors you love!"
      section="Cast"
      screenViewPath="/preferencescasts"
      onPersonPress={reportActorPress}
      openNext={() => navigation.navigate('Crew')}
    />
  );
}

const reportActorPress = () => analyticsTracker.trackAppsFlyerEvents('actor_preferences_shared');
