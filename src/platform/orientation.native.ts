import * as ScreenOrientation from 'expo-screen-orientation';

const ignore = () => undefined;
const { OrientationLock, lockAsync } = ScreenOrientation;

export const lockPortrait = (): void => void lockAsync(OrientationLock.PORTRAIT_UP).catch(ignore);
export const lockLandscape = (): void => void lockAsync(OrientationLock.LANDSCAPE).catch(ignore);
