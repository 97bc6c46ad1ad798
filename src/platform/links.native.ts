import { Linking } from 'react-native';
import { orElse } from './quietly';

export const launchLink = (): Promise<string | null> => orElse(() => Linking.getInitialURL(), null);

export function onLink(listener: (url: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}

export const canOpenLink = (url: string): Promise<boolean> => Linking.canOpenURL(url);

export const openLink = (url: string): Promise<void> => orElse(() => Linking.openURL(url), undefined);
