import { Linking } from 'react-native';
import { hasSupportedScheme } from './hasSupportedScheme';
import { withFallback } from './sdkErrors';

export const getLaunchLink = (): Promise<string | null> =>
  withFallback(async () => {
    const link = await Linking.getInitialURL();
    return link && hasSupportedScheme(link) ? link : null;
  }, null);

export function onLink(listener: (url: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => hasSupportedScheme(url) && listener(url));
  return () => subscription.remove();
}

export const canOpenLink = (url: string): Promise<boolean> => Linking.canOpenURL(url);

export const openLink = (url: string): Promise<void> => withFallback(() => Linking.openURL(url), undefined);
