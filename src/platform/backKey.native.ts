import { BackHandler } from 'react-native';

export function onBackKey(handler: () => boolean): () => void {
  // The phone takes a function only once, also for two pages that share it.
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => handler());
  return () => subscription.remove();
}

export const leaveApp = (): void => BackHandler.exitApp();
