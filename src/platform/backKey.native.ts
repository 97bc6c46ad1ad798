import { BackHandler } from 'react-native';

export function onBackKey(handler: () => boolean): () => void {
  // `BackHandler` registers the same function only once, even for two pages. So each call registers a new one.
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => handler());
  return () => subscription.remove();
}

export const leaveApp = (): void => BackHandler.exitApp();
