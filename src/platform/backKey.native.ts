import { BackHandler } from 'react-native';

export function onBackKey(handler: () => boolean): () => void {
  // `BackHandler` registers a function only once, even if two pages share it.
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => handler());
  return () => subscription.remove();
}

export const leaveApp = (): void => BackHandler.exitApp();
