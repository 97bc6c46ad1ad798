import * as ScreenOrientation from 'expo-screen-orientation';
import { ignoreErrors } from './sdkErrors';

export const lockPortrait = (): void =>
  ignoreErrors(() => ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP));
export const lockLandscape = (): void =>
  ignoreErrors(() => ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.LANDSCAPE));
