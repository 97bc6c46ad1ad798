import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { createRunTracker } from '@/utils/runTracker';
import { createPushDuplicateCheck } from '../links/pushDuplicateCheck';

type RootNavigation = NavigationProp<ParamListBase>;

/** A link from outside the app, or from a tapped push. */
export type IncomingLink = { source: 'push' | 'link'; link: string };

const isDuplicate = createPushDuplicateCheck();

/** Android may close the app's window but keep its JavaScript running, which then starts up again in a new window. */
const windows = createRunTracker();
let navigation: RootNavigation;

let hasStarted = false;
/** Links wait until the app has started, because the tabs then replace any open page. */
let queuedLinks: IncomingLink[] = [];

/** Makes links wait for this window's tabs. Returns a function that makes them wait for the next window's. */
export function queueLinksUntilStarted(): () => void {
  const isNewest = windows.begin();
  hasStarted = false;
  return () => {
    // Android may close this window late, when the next one is already open.
    if (!isNewest()) return;
    windows.end();
    hasStarted = false;
  };
}

/** Makes links open in this window. Returns a function that tells whether it's still open. */
export function routeLinksTo(window: RootNavigation): () => boolean {
  navigation = window;
  return windows.current();
}

/** The current window's navigation. Read it after waiting, as the window may have changed. */
export const getLinkNavigation = (): RootNavigation => navigation;

/**
 * Queues a link. Returns false for duplicates, as phones report many taps twice. The link that started the app goes
 * first, as it's older than the others.
 */
export function enqueueLink(arrival: IncomingLink, { hasStartedApp = false } = {}): boolean {
  const isKnown = isDuplicate(arrival.source, arrival.link);
  if (isKnown || queuedLinks.some(({ link }) => link === arrival.link)) return false;
  queuedLinks = hasStartedApp ? [arrival, ...queuedLinks] : [...queuedLinks, arrival];
  return true;
}

/** Removes and returns the queued links. Returns none until the app has started. */
export function dequeueLinks(): IncomingLink[] {
  if (!hasStarted) return [];
  const ready = queuedLinks;
  queuedLinks = [];
  return ready;
}

/** Lets links open. Called once the tabs are open, or when a link skips them. */
export const markAppStarted = (): void => void (hasStarted = true);
