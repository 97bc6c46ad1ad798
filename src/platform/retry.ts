import { fallbackTo } from '@/utils/caughtErrors';
import { createListenerList } from '@/utils/listenerList';
import { onAppStateChange } from './appState';
import { onConnectionChange } from './network';
import { isServerSilent, onServerRecovery, getRemainingRetryAfter } from './serverHealth';
import { isOffline } from './whenConnected';

// The retry policy for everything that loads. What has failed is retried when the connection returns, when the user
// returns to the page or the app, and on pull-to-refresh. In between, there are a few more tries with exponential
// backoff. As a million phones do the same, the pauses have jitter, and each phone sends a silent server one request at
// a time.
//
// Which one to use:
//   useLoad        for what a component shows; with `useAppReturnCount()` as its reason, reloads after each return to the app
//   useWidgetLoad  the same for a widget of Home or Premium, which reports the outcome to the list around it
//   usePageLoad    for the main content of a page, whose `ErrorView` retries
//   useTryAgain    loads nothing itself, but tells when to retry what fails in its own way, such as a player
//   bringNextPage  for the rest of a list
//   bringInTime    for what no component loads
//   untilDone      the same for the user's own data, until they sign out
//   askUntilThere  the basis of most of these, for callers that need to stop it or retry at once
// Requests that are sent only once go through `whenConnected`.

const MIN_RETRY_DELAY = 3000;
/** The longest backoff, so that what the user has paid for is back this soon after its server. */
const MAX_RETRY_DELAY = 50_000;
/**
 * The debounce time. One event often gives several reasons to retry, and a page that reloads for one of them stops this
 * retry and sends its own request. This avoids duplicates.
 */
const DEBOUNCE_DELAY = 100;
/** After this many tries, the server is assumed to refuse until something changes. */
const MAX_TRIES = 8;

/** Subscribes to the user's returns to a page. */
export type OnVisit = (listener: () => void) => () => void;
const noPage: OnVisit = () => () => {};

const pullListeners = createListenerList();
/** Call this on pull-to-refresh. */
export const reportPullToRefresh = pullListeners.notify;

/** Calls the listener shortly after there is a reason to retry what has failed. */
export function onRetryOpportunity(listener: () => void, onVisit = noPage): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const hear = (pause = DEBOUNCE_DELAY) => {
    if (isOffline()) return;
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      listener();
    }, pause);
  };
  // On each return, the app checks with the server whether its version is still supported. While the server is silent,
  // retries wait for that answer, but not for long.
  const comeBack = () => hear(isServerSilent() ? MIN_RETRY_DELAY : DEBOUNCE_DELAY);
  // Phones would run the timer late, on return to the app, which is a reason to retry anyway.
  const leave = () => {
    clearTimeout(timer);
    timer = undefined;
  };
  const endings = [
    leave,
    pullListeners.add(hear),
    onConnectionChange(() => hear()),
    onAppStateChange((state) => (state === 'active' ? comeBack() : state === 'background' && leave())),
    onServerRecovery(hear),
    onVisit(hear),
  ];
  return () => endings.forEach((end) => end());
}

const addJitter = (pause: number) => pause * (1 + Math.random() / 4);

/** Returns the milliseconds until the next try. `spent` is the time since the last one began. */
const getRetryDelay = (tries: number, longest = MAX_RETRY_DELAY, spent = 0): number =>
  addJitter(
    Math.max(
      Math.min(MIN_RETRY_DELAY * 2 ** (tries - 1), longest) - spent,
      MIN_RETRY_DELAY,
      getRemainingRetryAfter(),
    ),
  );

let probeCount = 0;
let nextProbeAt = 0;
onServerRecovery(() => (probeCount = nextProbeAt = 0));

/**
 * While the server is silent, one waiting request at a time is sent on behalf of all, and the first answer is a reason
 * for the others to retry. Returns how many milliseconds to wait for a turn, or 0 to go ahead. Requests for what the
 * user has paid for always go ahead, as their server may be back before the others.
 */
function claimProbe(isPaidFor: boolean): number {
  if (!isServerSilent()) return 0;
  const left = Math.max(nextProbeAt - performance.now(), getRemainingRetryAfter());
  if (left > 0 && !isPaidFor) return addJitter(left);
  probeCount += 1;
  nextProbeAt = performance.now() + getRetryDelay(probeCount, MAX_RETRY_DELAY / 2);
  return 0;
}

type RetryHandle = {
  /** Retries at once, for users who don't want to wait. */
  tryNow(): void;
  stop(): void;
};

type RetryOptions = {
  onVisit?: OnVisit;
  isWanted?: () => boolean;
  /** Tries between two reasons to retry. More than `MAX_TRIES` means that the user has paid for it. */
  mostTries?: number;
};

/**
 * Retries `ask` until it returns true, and reports the result of each try to `tell`. While offline, waits for a
 * connection: a request that is sure to fail would clear what is on screen.
 */
export function retryUntilLoaded(
  ask: () => Promise<boolean>,
  tell: (isThere: boolean) => void,
  { onVisit, isWanted = () => true, mostTries = MAX_TRIES }: RetryOptions = {},
): RetryHandle {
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
    const isThere = !isOffline() && (await ask().catch(fallbackTo(false)));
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
      const left = isWanted() && claimProbe(mostTries > MAX_TRIES);
      if (left) timer = setTimeout(goOnInTurn, left);
      else goOn();
    };
    const pause = getRetryDelay(tries, MAX_RETRY_DELAY, performance.now() - askedAt);
    let timer = tries < mostTries ? setTimeout(goOnInTurn, pause) : undefined;
    const stopTrying = () => clearTimeout(timer);
    // Nobody needs it in the background, and the return to the app is a reason to retry.
    const stopWatching = onAppStateChange((state) => state === 'background' && stopTrying());
    const stopListening = onRetryOpportunity(() => {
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

/** The same for what no component loads, while it is wanted. Resolves with the result of the first try. */
export const loadWithRetry = (ask: () => Promise<boolean>, isWanted?: () => boolean): Promise<boolean> =>
  new Promise((resolve) => void retryUntilLoaded(ask, resolve, { isWanted }));
