import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';
import { connection, onConnectionChange } from './network';

export const isOffline = () => connection().type === 'none';

export const useIsOffline = (): boolean => useSyncExternalStore(onConnectionChange, isOffline);

/**
 * Runs the task now or, without a connection, as soon as there is one. A request that is sure to fail would empty
 * what the device remembers. Answers with a function that calls the wait off.
 */
export function whenConnected(task: () => void): () => void {
  if (!isOffline()) {
    task();
    return () => {};
  }
  const stop = onConnectionChange(() => {
    if (isOffline()) return;
    stop();
    task();
  });
  return stop;
}

/**
 * The same for a request. One that the loss of the connection has cut off is sent again when there is one. Other
 * failures end it, and `onFail` hears of all.
 */
export function requestWhenConnected(request: () => Promise<unknown>, onFail?: () => void): () => void {
  let isWanted = true;
  let stop = () => {};
  const send = () =>
    void request().catch(() => {
      if (!isWanted) return;
      onFail?.();
      if (isOffline()) stop = whenConnected(send);
    });
  stop = whenConnected(send);
  return () => {
    isWanted = false;
    stop();
  };
}

/**
 * Loads what a component shows: when it appears, and again when `reason` changes. Without a connection it loads as soon
 * as there is one.
 */
export function useWhenConnected(load: () => unknown, reason?: string | number | boolean): void {
  const run = useEffectEvent(load);
  useEffect(() => whenConnected(() => void run()), [reason]);
}
