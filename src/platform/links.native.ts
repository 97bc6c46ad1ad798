import { Linking } from 'react-native';
import { isOwnLink } from './isOwnLink';
import { orElse } from './quietly';

export const launchLink = (): Promise<string | null> =>
  orElse(async () => {
    const link = await Linking.getInitialURL();
    return link && isOwnLink(link) ? link : null;
  }, null);

export function onLink(listener: (url: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => isOwnLink(url) && listener(url));
  return () => subscription.remove();
}

export const canOpenLink = (url: string): Promise<boolean> => Linking.canOpenURL(url);

export const openLink = (url: string): Promise<void> => orElse(() => Linking.openURL(url), undefined);
