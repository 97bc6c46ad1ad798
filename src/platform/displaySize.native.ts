import { Dimensions, type ScaledSize } from 'react-native';
import { reloadAppAsync } from 'expo';
import { Scale } from '@/theme/scale';
import { quietly } from './quietly';

// The app measures all its sizes at its start. Whoever enlarges the display in the phone's settings comes back to it in
// memory, and Android opens its pages anew then in any case. Whoever folds the phone would find pages twice as wide as it.
// Beside another app only the window is narrower, and nobody loses what they are doing.
const { scale } = Dimensions.get('window');
const isMuchNarrower = ({ width, height }: ScaledSize) => Math.min(width, height) < 0.75 * Scale.screenWidth;
Dimensions.addEventListener('change', ({ window, screen }) => {
  if (window.scale !== scale || isMuchNarrower(screen))
    quietly(() => reloadAppAsync('The display has another size'));
});
