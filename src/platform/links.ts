import { createListenerList } from '@/utils/listenerList';
import { moveToBackground, moveToForeground } from './browser/foreground';
import { getLaunchParam, deviceControls } from './browser/device';
import { showExternalPage } from './browser/externalPage';
import { hasSupportedScheme } from './hasSupportedScheme';

declare module './browser/device' {
  interface DeviceControls {
    links: {
      /** Simulates another app opening this link while Strimzo is running. */
      open(url: string): void;
      /** Sets the result of `canOpenLink` for a scheme such as "zee5". By default, partner apps aren't installed. */
      setCanOpen(scheme: string, result: boolean | 'fails'): void;
      readonly opened: string[];
    };
  }
}

const linkListeners = createListenerList<[url: string]>();
const openedUrls: string[] = [];
const canOpenByScheme = new Map<string, boolean | 'fails'>(
  ['http', 'https', 'mailto', 'tel', 'sms', 'strimzo'].map((scheme) => [scheme, true]),
);
const getScheme = (url: string) => url.slice(0, Math.max(0, url.indexOf(':'))).toLowerCase();

function receiveLink(url: string): void {
  moveToForeground();
  if (hasSupportedScheme(url)) linkListeners.notify(url);
}

deviceControls.add('links', {
  open: receiveLink,
  setCanOpen: (scheme, result) => void canOpenByScheme.set(scheme.toLowerCase(), result),
  opened: openedUrls,
});

export async function getLaunchLink(): Promise<string | null> {
  const link = getLaunchParam('link');
  return link && hasSupportedScheme(link) ? link : null;
}

/** Only reports links that arrive while the app is running. */
export const onLink = linkListeners.add;

/** Returns whether the phone has an app for the link. Rejects if the phone can't tell. */
export async function canOpenLink(url: string): Promise<boolean> {
  const result = canOpenByScheme.get(getScheme(url)) ?? false;
  if (result === 'fails') throw new Error(`The phone cannot tell who opens ${getScheme(url)} links`);
  return result;
}

/** Opens the link in the browser or another app. Does nothing if there is no app for it. */
export async function openLink(url: string): Promise<void> {
  openedUrls.push(url);
  if (getScheme(url) === 'strimzo') return receiveLink(url);
  if (canOpenByScheme.get(getScheme(url)) !== true) return;
  moveToBackground((returnToApp) => showExternalPage(url, returnToApp));
}
