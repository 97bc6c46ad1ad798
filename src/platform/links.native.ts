import { Linking } from 'react-native';

export const launchLink = (): Promise<string | null> => Linking.getInitialURL().catch(() => null);

export function onLink(listener: (url: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}

export const canOpenLink = (url: string): Promise<boolean> => Linking.canOpenURL(url);

export const openLink = (url: string): Promise<void> =>
  Linking.openURL(url).then(
    () => undefined,
    () => undefined,
  );
