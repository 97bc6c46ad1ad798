import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Scale } from '@/theme/scale';

/** What the translucent header covers of a list that does not start with a picture. */
export function useHeaderRoom(): number {
  const { top } = useSafeAreaInsets();
  // There the whole page starts below the notch.
  return Scale.isIPhoneX() ? 70 : 70 + top;
}
