import { useSyncExternalStore } from 'react';
import { getConnection, onConnectionChange } from './network';

export const isOffline = () => getConnection() === 'none';

export const useIsOffline = (): boolean => useSyncExternalStore(onConnectionChange, isOffline);

/**
 * Runs the task immediately or, while offline, as soon as there is a connection. The task runs before failed requests
 * are retried, because it may affect their responses. Returns a function that cancels the wait.
 */
export function whenConnected(task: () => void): () => void {
  if (!isOffline()) {
    task();
    return () => {};
  }
  const unsubscribe = onConnectionChange(() => {
    if (isOffline()) return;
    unsubscribe();
    task();
  });
  return unsubscribe;
}
