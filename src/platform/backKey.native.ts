import { BackHandler } from 'react-native';

export function onBackKey(handler: () => boolean): () => void {
  // `BackHandler` registers the same function only once, even for two pages, so pass it a new function each time.
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => handler());
  return () => subscription.remove();
}

export const leaveApp = (): void => BackHandler.exitApp();
