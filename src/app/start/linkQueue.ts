import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { newestRun } from '@/utils/newestRun';
import { repetitionOfPush } from '../links/repetitionOfPush';

type RootNavigation = NavigationProp<ParamListBase>;

/** A link from outside, or the one in a push message that somebody has tapped. */
export type Arrival = { way: 'push' | 'link'; link: string };

const isRepetition = repetitionOfPush();

/** Android can close the app's window and keep its script, which then starts once more in the next one. */
const windows = newestRun();
let navigation: RootNavigation;

let hasStarted = false;
/** The tabs replace whatever is open when the app has started, so the pages of links wait for them. */
let waiting: Arrival[] = [];

/** From now on links wait for the tabs of this window, and when it has closed for those of the next one. */
export function openWindow(): () => void {
  const isNewest = windows.begin();
  hasStarted = false;
  return () => {
    // Android can take its time, and the next one is open by then.
    if (!isNewest()) return;
    windows.end();
    hasStarted = false;
  };
}

/** Links open their pages in this window. Answers with the question whether it is still open. */
export function openLinksIn(window: RootNavigation): () => boolean {
  navigation = window;
  return windows.current();
}

/** Whatever has waited for an answer leads on in the window that is open by then. */
export const openNavigation = (): RootNavigation => navigation;

/**
 * Puts it into the queue. Answers false for what is there already, or has been followed a moment ago: phones tell many a
 * tap twice. The link that has started the app is older than all that came meanwhile.
 */
export function takeIn(arrival: Arrival, { hasStartedApp = false } = {}): boolean {
  const isKnown = isRepetition(arrival.way, arrival.link);
  if (isKnown || waiting.some(({ link }) => link === arrival.link)) return false;
  waiting = hasStartedApp ? [arrival, ...waiting] : [...waiting, arrival];
  return true;
}

/** Hands over what may be followed now. */
export function takeOut(): Arrival[] {
  if (!hasStarted) return [];
  const ready = waiting;
  waiting = [];
  return ready;
}

/** The tabs stand, or the page that comes before them. */
export const endStart = (): void => void (hasStarted = true);
