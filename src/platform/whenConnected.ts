import { useSyncExternalStore } from 'react';
import { connection, onConnectionChange } from './network';

export const isOffline = () => connection() === 'none';

export const useIsOffline = (): boolean => useSyncExternalStore(onConnectionChange, isOffline);

/**
 * Runs the task at once or, while offline, as soon as there is a connection. Failed requests are retried a moment after
 * that, when the server already knows what the task has sent. Returns a function that cancels the wait.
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
