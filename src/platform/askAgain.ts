import { listenerList } from '@/utils/listenerList';
import { onAppStateChange } from './appState';
import { onConnectionChange } from './network';
import { isSilent, onSilenceEnd } from './silence';
import { isOffline } from './whenConnected';

// The one rule for everything that loads: what could not be had is asked for again when the connection returns, when
// somebody comes back to the page or the app, and on a pull. In between it is tried a few times more, after ever longer
// pauses.

const FIRST_PAUSE = 3000;
const LONGEST_PAUSE = 60_000;
/**
 * One event often brings several chances, and a page that renews itself for one of them stops this and asks anew. So the
 * same is not asked for twice.
 */
const MOMENT = 100;
/** By then a server refuses for good, or until something has changed. */
const MOST_TRIES = 8;

/** Tells when somebody comes back to a page. */
export type OnVisit = (listener: () => void) => () => void;
const noPage: OnVisit = () => () => {};

const pulls = listenerList();
/** Somebody has pulled a list down. */
export const tellOfPull = pulls.tell;

/** Calls a moment after there is a reason to ask again for what has failed. */
export function onChance(listener: () => void, onVisit = noPage): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const hear = (pause = MOMENT) => {
    if (isOffline()) return;
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      listener();
    }, pause);
  };
  // The app asks at each return whether it is new enough. While the server is down, what is missing waits for that answer,
  // but not for long.
  const comeBack = () => hear(isSilent() ? FIRST_PAUSE : MOMENT);
  // A phone would run the timer late, at the return, which is a better chance by itself.
  const leave = () => {
    clearTimeout(timer);
    timer = undefined;
  };
  const endings = [
    leave,
    pulls.add(hear),
    onConnectionChange(() => hear()),
    onAppStateChange((state) => (state === 'active' ? comeBack() : state === 'background' && leave())),
    onSilenceEnd(() => timer && hear()),
    onVisit(hear),
  ];
  return () => endings.forEach((end) => end());
}

type Asking = {
  /** For somebody who does not want to wait. */
  tryNow(): void;
  stop(): void;
};

type Wish = {
  onVisit?: OnVisit;
  isWanted?: () => boolean;
  /** How often to try between two better chances. */
  mostTries?: number;
  /** Milliseconds between two of them. */
  longestPause?: number;
};

/**
 * Asks until it has come, which `ask` answers, and tells after each try whether it has. Without a connection it waits
 * for one: a request that is sure to fail would empty what is in sight.
 */
export function askUntilThere(
  ask: () => Promise<boolean>,
  tell: (isThere: boolean) => void,
  { onVisit, isWanted = () => true, mostTries = MOST_TRIES, longestPause = LONGEST_PAUSE }: Wish = {},
): Asking {
  let isStopped = false;
  let isAsking = false;
  let tries = 0;
  let stopWaiting = () => {};

  const tryNow = async () => {
    if (isAsking) return;
    stopWaiting();
    isAsking = true;
    const isThere = !isOffline() && (await ask().catch(() => false));
    isAsking = false;
    if (isStopped) return;
    tries += 1;
    if (!isThere && isWanted()) wait();
    tell(isThere);
  };
  const wait = () => {
    const goOn = () => {
      if (!isWanted()) stopWaiting();
      else if (!isOffline()) void tryNow();
    };
    const pause = Math.min(FIRST_PAUSE * 2 ** (tries - 1), longestPause);
    const timer = tries < mostTries ? setTimeout(goOn, pause) : undefined;
    // Nobody misses it meanwhile, and their return is a better chance.
    const stopWatching = onAppStateChange((state) => state === 'background' && clearTimeout(timer));
    const stopListening = onChance(() => {
      tries = 0;
      goOn();
    }, onVisit);
    stopWaiting = () => {
      clearTimeout(timer);
      stopWatching();
      stopListening();
    };
  };
  void tryNow();

  return {
    tryNow: () => void tryNow(),
    stop: () => {
      isStopped = true;
      stopWaiting();
    },
  };
}

/** The same for what no component loads, as long as it is wanted. Answers whether it has come at once. */
export const bringInTime = (ask: () => Promise<boolean>, isWanted?: () => boolean): Promise<boolean> =>
  new Promise((resolve) => void askUntilThere(ask, resolve, { isWanted }));
