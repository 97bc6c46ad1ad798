import { createListenerList } from '@/utils/listenerList';
import { toBackground, toForeground } from './browser/foreground';
import { getLaunchParam, device } from './browser/device';
import { showExternalPage } from './browser/externalPage';
import { isAppLink } from './isAppLink';

declare module './browser/device' {
  interface DeviceControls {
    links: {
      /** Simulates another app opening this link while Strimzo is running. */
      open(url: string): void;
      /** Sets the answer of `canOpenLink` for a scheme such as "zee5". Unknown schemes have no app on this phone. */
      setCanOpen(scheme: string, answer: boolean | 'fails'): void;
      /** URLs that the app has asked the phone to open. */
      readonly opened: string[];
    };
  }
}

const linkListeners = createListenerList<[url: string]>();
const opened: string[] = [];
const canOpen = new Map<string, boolean | 'fails'>(
  ['http', 'https', 'mailto', 'tel', 'sms', 'strimzo'].map((scheme) => [scheme, true]),
);
const schemeOf = (url: string) => url.slice(0, Math.max(0, url.indexOf(':'))).toLowerCase();

function receiveLink(url: string): void {
  toForeground();
  if (isAppLink(url)) linkListeners.notify(url);
}

device.add('links', {
  open: receiveLink,
  setCanOpen: (scheme, answer) => void canOpen.set(scheme.toLowerCase(), answer),
  opened,
});

/** The link that started the app, or null. */
export async function launchLink(): Promise<string | null> {
  const link = getLaunchParam('link');
  return link && isAppLink(link) ? link : null;
}

/** Subscribes to links that arrive while the app is running. */
export const onLink = linkListeners.add;

/** Returns whether this phone has an app for the link. Can reject, as on a phone. */
export async function canOpenLink(url: string): Promise<boolean> {
  const answer = canOpen.get(schemeOf(url)) ?? false;
  if (answer === 'fails') throw new Error(`The phone cannot tell who opens ${schemeOf(url)} links`);
  return answer;
}

/** Opens the link in the browser or another app. Does nothing if there is no app for it. */
export async function openLink(url: string): Promise<void> {
  opened.push(url);
  if (schemeOf(url) === 'strimzo') return receiveLink(url);
  if (canOpen.get(schemeOf(url)) !== true) return;
  toBackground((comeBack) => showExternalPage(url, comeBack));
}
