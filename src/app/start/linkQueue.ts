import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { createTaskTracker } from '@/utils/taskTracker';
import { createDuplicatePushDetector } from '../links/duplicatePushDetector';

export type RootNavigation = NavigationProp<ParamListBase>;

export type IncomingLink = { source: 'push' | 'link'; link: string };

const detectDuplicatePush = createDuplicatePushDetector();

/** Android may close the app's window but keep its JavaScript running. The app then starts again in a new window. */
const windowTracker = createTaskTracker();
let navigation: RootNavigation;

let hasStarted = false;
/** Links wait until the app has started, because opening the tabs closes all other pages. */
let queuedLinks: IncomingLink[] = [];

/** Makes links wait for this window's tabs. When the window closes, call the returned function. */
export function queueLinksUntilStarted(): () => void {
  const isCurrentWindow = windowTracker.start();
  hasStarted = false;
  return () => {
    // Android may close this window late, when the next one is already open.
    if (!isCurrentWindow()) return;
    windowTracker.cancel();
    hasStarted = false;
  };
}

export const createWindowOpenCheck = (): (() => boolean) => windowTracker.createLatestCheck();

/** Makes links open in the current window. */
export const setLinkNavigation = (windowNavigation: RootNavigation): void =>
  void (navigation = windowNavigation);

/** Returns the current window's navigation. Call it again after waiting, because the window may have changed. */
export const getLinkNavigation = (): RootNavigation => navigation;

/**
 * Queues a link. Returns false for duplicates, because phones often report the same tap twice. The link that launched
 * the app goes first, because it's older than the others.
 */
export function enqueueLink(incomingLink: IncomingLink, { isLaunchLink = false } = {}): boolean {
  const isDuplicatePush = detectDuplicatePush(incomingLink.source, incomingLink.link);
  if (isDuplicatePush || queuedLinks.some(({ link }) => link === incomingLink.link)) return false;
  queuedLinks = isLaunchLink ? [incomingLink, ...queuedLinks] : [...queuedLinks, incomingLink];
  return true;
}

/** Removes and returns the queued links. Until the app has started, returns none and keeps them in the queue. */
export function dequeueLinks(): IncomingLink[] {
  if (!hasStarted) return [];
  const links = queuedLinks;
  queuedLinks = [];
  return links;
}

/** Lets links open. Call it once the tabs are open, or when the launch link opens its page without them. */
export const markAppStarted = (): void => void (hasStarted = true);
