import { fallbackTo } from '@/utils/caughtErrors';
import { createListenerList } from '@/utils/listenerList';
import { onAppStateChange } from './appState';
import { onConnectionChange } from './network';
import { isContentServerDown, onContentServerRecovery, getRemainingRetryAfter } from './serverHealth';
import { isOffline } from './whenConnected';

// The retry policy for all requests that load data. The app retries a failed request:
//
// - when the connection returns, or the content server recovers
// - when the user returns to the page or the app, or pulls to refresh
// - a few times in between, with exponential backoff. A million phones do the same, so the delays have jitter.
//
// While the content server is down, each phone sends one request at a time. Requests for the user's plans and payments
// don't wait.
//
// Which function to use:
//   useLoad                for the data of a component. To reload it after each return to the app, pass
//                          `useAppReturnCount()` as the `reloadKey`.
//   useWidgetLoad          for a widget on Home or Premium
//   usePageLoad            for the main content of a page with an `ErrorView`
//   useAutoRetry           for components that load data in their own way, such as a video player
//   loadNextPageWithRetry  for the next page of a list
//   loadWithRetry          for data that isn't loaded by a component
//   retryUnlessUserChanged for requests that belong to the current user. It stops when the user changes.
//   retryUntilLoaded       if you need to stop retrying, or to retry immediately. Most of the others use it.
//
// To send a request only once, but not while offline, use `whenConnected`.

const MIN_RETRY_DELAY = 3000;
/** Short enough for paid plans to work again soon after an outage. The server may ask for a longer delay. */
const MAX_RETRY_DELAY = 50_000;
/** Several reasons to retry often occur together. The app waits this long, and then retries once for all of them. */
const DEBOUNCE_DELAY = 100;
const MAX_ATTEMPTS = 8;

/** Calls the listener each time the user returns to the page. */
export type SubscribeToPageReturns = (listener: () => void) => () => void;
const noPageReturns: SubscribeToPageReturns = () => () => {};

const pullListeners = createListenerList();
export const notifyPullToRefresh = pullListeners.notify;

/** Calls the listener shortly after there is a reason to retry failed requests. */
export function onRetryOpportunity(listener: () => void, subscribeToPageReturns = noPageReturns): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const notifySoon = (delay = DEBOUNCE_DELAY) => {
    if (isOffline()) return;
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      listener();
    }, delay);
  };
  // On each return, the app asks the server whether this version is still supported. If the server was down, retries
  // wait a moment for that response.
  const handleReturn = () => notifySoon(isContentServerDown() ? MIN_RETRY_DELAY : DEBOUNCE_DELAY);
  // Phones pause timers in the background, so this one is cancelled. Returning to the app is a reason to retry anyway.
  const cancelTimer = () => {
    clearTimeout(timer);
    timer = undefined;
  };
  const unsubscribers = [
    cancelTimer,
    pullListeners.add(notifySoon),
    onConnectionChange(() => notifySoon()),
    onAppStateChange((state) =>
      state === 'active' ? handleReturn() : state === 'background' && cancelTimer(),
    ),
    onContentServerRecovery(notifySoon),
    subscribeToPageReturns(notifySoon),
  ];
  return () => unsubscribers.forEach((unsubscribe) => unsubscribe());
}

const addJitter = (delay: number) => delay * (1 + Math.random() / 4);

/** Returns the milliseconds until the next attempt. `elapsed` is the time since the last one started. */
const getRetryDelay = (attemptCount: number, { maxDelay = MAX_RETRY_DELAY, elapsed = 0 }): number =>
  addJitter(
    Math.max(
      Math.min(MIN_RETRY_DELAY * 2 ** (attemptCount - 1), maxDelay) - elapsed,
      MIN_RETRY_DELAY,
      getRemainingRetryAfter(),
    ),
  );

let probeCount = 0;
let nextProbeAt = 0;
onContentServerRecovery(() => (probeCount = nextProbeAt = 0));

/**
 * While the content server is down, the app only sends one of the waiting requests at a time, as a probe. The first
 * success is a reason to retry the others. Returns how many milliseconds the caller has to wait, or 0 if it may send
 * its request now. Requests with `hasPriority` never wait, because their server may recover before the others.
 */
function getDelayOrClaimProbe(hasPriority: boolean): number {
  if (!isContentServerDown()) return 0;
  const remaining = Math.max(nextProbeAt - performance.now(), getRemainingRetryAfter());
  if (remaining > 0 && !hasPriority) return addJitter(remaining);
  probeCount += 1;
  nextProbeAt = performance.now() + getRetryDelay(probeCount, { maxDelay: MAX_RETRY_DELAY / 2 });
  return 0;
}

type RetryHandle = {
  /** Retries immediately, for example when the user taps a button. */
  tryNow(): void;
  stop(): void;
};

type RetryOptions = {
  subscribeToPageReturns?: SubscribeToPageReturns;
  isStillNeeded?: () => boolean;
  /** After this many attempts, the app waits for a new reason to retry. */
  maxAttempts?: number;
  /** For the user's plans and payments: retries don't wait for other requests while the content server is down. */
  hasPriority?: boolean;
};

/**
 * Runs `load` until it returns true or is no longer needed, and calls `onResult` after each attempt. While offline, it
 * calls `onResult` with false and waits for a connection, because a failed request could clear what is on the screen.
 */
export function retryUntilLoaded(
  load: () => Promise<boolean>,
  onResult: (hasLoaded: boolean) => void,
  {
    subscribeToPageReturns,
    isStillNeeded = () => true,
    maxAttempts = MAX_ATTEMPTS,
    hasPriority = false,
  }: RetryOptions = {},
): RetryHandle {
  let isStopped = false;
  let isLoading = false;
  let attemptCount = 0;
  let startedAt = 0;
  let stopWaiting = () => {};

  const attempt = async () => {
    if (isLoading) return;
    stopWaiting();
    isLoading = true;
    startedAt = performance.now();
    const hasLoaded = !isOffline() && (await load().catch(fallbackTo(false)));
    isLoading = false;
    if (isStopped) return;
    attemptCount += 1;
    if (!hasLoaded && isStillNeeded()) waitForRetry();
    onResult(hasLoaded);
  };
  const waitForRetry = () => {
    const attemptIfOnline = () => {
      if (!isStillNeeded()) stopWaiting();
      else if (!isOffline()) void attempt();
    };
    const attemptWhenAllowed = () => {
      const delay = isStillNeeded() ? getDelayOrClaimProbe(hasPriority) : 0;
      if (delay) timer = setTimeout(attemptWhenAllowed, delay);
      else attemptIfOnline();
    };
    const retryDelay = getRetryDelay(attemptCount, { elapsed: performance.now() - startedAt });
    let timer = attemptCount < maxAttempts ? setTimeout(attemptWhenAllowed, retryDelay) : undefined;
    const cancelTimer = () => clearTimeout(timer);
    // Don't retry in the background.
    const stopWatchingAppState = onAppStateChange((state) => state === 'background' && cancelTimer());
    const stopWatchingOpportunities = onRetryOpportunity(() => {
      attemptCount = 0;
      attemptIfOnline();
    }, subscribeToPageReturns);
    stopWaiting = () => {
      cancelTimer();
      stopWatchingAppState();
      stopWatchingOpportunities();
    };
  };
  void attempt();

  return {
    tryNow: () => void attempt(),
    stop: () => {
      isStopped = true;
      stopWaiting();
    },
  };
}

/** Retries `load` until it succeeds or is no longer needed. Resolves with the result of the first attempt. */
export const loadWithRetry = (
  load: () => Promise<boolean>,
  isStillNeeded?: () => boolean,
): Promise<boolean> => new Promise((resolve) => void retryUntilLoaded(load, resolve, { isStillNeeded }));
