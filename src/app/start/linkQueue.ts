import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { newestRun } from '@/utils/newestRun';
import { repetitionOfPush } from '../links/repetitionOfPush';

type RootNavigation = NavigationProp<ParamListBase>;

/** A link from outside the app, or from a tapped push. */
export type Arrival = { way: 'push' | 'link'; link: string };

const isRepetition = repetitionOfPush();

/** Android may close the app's window but keep its JavaScript running, which then starts up again in a new window. */
const windows = newestRun();
let navigation: RootNavigation;

let hasStarted = false;
/** Links wait until the app has started, because the tabs then replace any open page. */
let waiting: Arrival[] = [];

/** Makes links wait for this window's tabs. Returns a function that makes them wait for the next window's. */
export function openWindow(): () => void {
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
export function openLinksIn(window: RootNavigation): () => boolean {
  navigation = window;
  return windows.current();
}

/** The current window's navigation. Read it after waiting, as the window may have changed. */
export const openNavigation = (): RootNavigation => navigation;

/**
 * Queues a link. Returns false for duplicates, as phones report many taps twice. The link that started the app goes
 * first, as it's older than the others.
 */
export function takeIn(arrival: Arrival, { hasStartedApp = false } = {}): boolean {
  const isKnown = isRepetition(arrival.way, arrival.link);
  if (isKnown || waiting.some(({ link }) => link === arrival.link)) return false;
  waiting = hasStartedApp ? [arrival, ...waiting] : [...waiting, arrival];
  return true;
}

/** Removes and returns the queued links. Returns none until the app has started. */
export function takeOut(): Arrival[] {
  if (!hasStarted) return [];
  const ready = waiting;
  waiting = [];
  return ready;
}

/** Lets links open. Called once the tabs are open, or when a link skips them. */
export const endStart = (): void => void (hasStarted = true);
