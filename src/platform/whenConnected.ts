import { useSyncExternalStore } from 'react';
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
