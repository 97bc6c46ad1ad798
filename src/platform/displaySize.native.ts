import { Dimensions, type ScaledSize } from 'react-native';
import { reloadAppAsync } from 'expo';
import { Scale } from '@/theme/scale';
import { callSdk } from './sdkErrors';

// The app computes all its sizes at startup, so it has to restart when they no longer fit:
// - The user changes the display size in the phone's settings. Android then recreates all pages anyway.
// - The user folds the phone. The pages would be twice as wide as the screen.
// In split-screen mode, only the window gets narrower. The app doesn't restart then, so that users stay on their page.
const { scale: initialScale } = Dimensions.get('window');
const isMuchNarrower = ({ width, height }: ScaledSize) => Math.min(width, height) < 0.75 * Scale.screenWidth;
Dimensions.addEventListener('change', ({ window, screen }) => {
  if (window.scale !== initialScale || isMuchNarrower(screen))
    callSdk(() => reloadAppAsync('The display has another size'));
});
