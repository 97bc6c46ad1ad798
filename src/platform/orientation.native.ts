import * as ScreenOrientation from 'expo-screen-orientation';
import { quietly } from './quietly';

export const lockPortrait = (): void =>
  quietly(() => ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP));
export const lockLandscape = (): void =>
  quietly(() => ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.LANDSCAPE));
