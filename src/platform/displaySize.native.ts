import { Dimensions, type ScaledSize } from 'react-native';
import { reloadAppAsync } from 'expo';
import { Scale } from '@/theme/scale';
import { ignoreErrors } from './sdkErrors';

// The app computes all its sizes at startup. If the user changes the display size in the phone's settings, the app is
// still in memory, and Android recreates its pages in any case. After folding the phone, pages would be twice as wide
// as the screen. In split screen, only the window gets narrower, so the app doesn't restart and users keep their place.
const { scale } = Dimensions.get('window');
const isMuchNarrower = ({ width, height }: ScaledSize) => Math.min(width, height) < 0.75 * Scale.screenWidth;
Dimensions.addEventListener('change', ({ window, screen }) => {
  if (window.scale !== scale || isMuchNarrower(screen))
    ignoreErrors(() => reloadAppAsync('The display has another size'));
});
