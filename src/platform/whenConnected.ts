import { useSyncExternalStore } from 'react';
import { getConnection, onConnectionChange } from './network';

export const isOffline = () => getConnection() === 'none';

export const useIsOffline = (): boolean => useSyncExternalStore(onConnectionChange, isOffline);

/**
 * Runs the task immediately or, while offline, as soon as there is a connection. Failed requests are only retried after
 * the task, so their responses include what the task has sent. Returns a function that cancels the wait.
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
