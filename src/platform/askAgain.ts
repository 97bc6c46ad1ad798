import { otherwise } from '@/utils/caught';
import { listenerList } from '@/utils/listenerList';
import { onAppStateChange } from './appState';
import { onConnectionChange } from './network';
import { isSilent, onSilenceEnd, restLeft } from './silence';
import { isOffline } from './whenConnected';

// The one rule for everything that loads: what could not be had is asked for again when the connection returns, when
// somebody comes back to the page or the app, and on a pull. In between it is tried a few times more, after ever longer
// pauses (a backoff). A million phones do the same, so chance keeps them apart (jitter), and a server that is down hears one
// question at a time.
//
// Who loads what:
//   useLoad        what a component shows; with `useReturns()` as its reason, anew after each return to the app
//   useWidgetLoad  the same for a widget of Home or Premium, which tells the list around it how that went
//   usePageLoad    what a whole page is about; its `ErrorView` asks again
//   useTryAgain    nothing itself: it tells what has failed in its own way, such as a player, when to try again
//   bringNextPage  the rest of a list
//   bringInTime    what no component loads
//   untilDone      the same for something of the person's, until they sign out
//   askUntilThere  what most of these are made of, for whoever must stop it or ask at once
// What is sent once and not again goes through `whenConnected`.

const FIRST_PAUSE = 3000;
/** What has been paid for is back so soon after its server. */
const LONGEST_PAUSE = 50_000;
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
    onSilenceEnd(hear),
    onVisit(hear),
  ];
  return () => endings.forEach((end) => end());
}

const apart = (pause: number) => pause * (1 + Math.random() / 4);

/** Milliseconds until the next try. `spent` has gone by since the last one began. */
const pauseAfter = (tries: number, longest = LONGEST_PAUSE, spent = 0): number =>
  apart(Math.max(Math.min(FIRST_PAUSE * 2 ** (tries - 1), longest) - spent, FIRST_PAUSE, restLeft()));

let turns = 0;
let nextTurn = 0;
onSilenceEnd(() => (turns = nextTurn = 0));

/**
 * While the server is silent, one of those who wait asks for all, and its first answer is a chance for them. Tells for how
 * many milliseconds it is somebody else's turn. What has been paid for always has one, since its own server can be back
 * before all others.
 */
function takeTurn(isPaidFor: boolean): number {
  if (!isSilent()) return 0;
  const left = Math.max(nextTurn - performance.now(), restLeft());
  if (left > 0 && !isPaidFor) return apart(left);
  turns += 1;
  nextTurn = performance.now() + pauseAfter(turns, LONGEST_PAUSE / 2);
  return 0;
}

type Asking = {
  /** For somebody who does not want to wait. */
  tryNow(): void;
  stop(): void;
};

type Wish = {
  onVisit?: OnVisit;
  isWanted?: () => boolean;
  /** How often to try between two better chances. What is tried more often than usual has been paid for. */
  mostTries?: number;
};

/**
 * Asks until it has come, which `ask` answers, and tells after each try whether it has. Without a connection it waits
 * for one: a request that is sure to fail would empty what is in sight.
 */
export function askUntilThere(
  ask: () => Promise<boolean>,
  tell: (isThere: boolean) => void,
  { onVisit, isWanted = () => true, mostTries = MOST_TRIES }: Wish = {},
): Asking {
  let isStopped = false;
  let isAsking = false;
  let tries = 0;
  let askedAt = 0;
  let stopWaiting = () => {};

  const tryNow = async () => {
    if (isAsking) return;
    stopWaiting();
    isAsking = true;
    askedAt = performance.now();
    const isThere = !isOffline() && (await ask().catch(otherwise(false)));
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
    const goOnInTurn = () => {
      const left = isWanted() && takeTurn(mostTries > MOST_TRIES);
      if (left) timer = setTimeout(goOnInTurn, left);
      else goOn();
    };
    const pause = pauseAfter(tries, LONGEST_PAUSE, performance.now() - askedAt);
    let timer = tries < mostTries ? setTimeout(goOnInTurn, pause) : undefined;
    const stopTrying = () => clearTimeout(timer);
    // Nobody misses it meanwhile, and their return is a better chance.
    const stopWatching = onAppStateChange((state) => state === 'background' && stopTrying());
    const stopListening = onChance(() => {
      tries = 0;
      goOn();
    }, onVisit);
    stopWaiting = () => {
      stopTrying();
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
