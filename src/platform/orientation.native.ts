import * as ScreenOrientation from 'expo-screen-orientation';
import { callSdk } from './sdkErrors';

export const lockPortrait = (): void =>
  callSdk(() => ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP));
export const lockLandscape = (): void =>
  callSdk(() => ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.LANDSCAPE));
