import { useSyncExternalStore } from 'react';
import { connection, onConnectionChange } from './network';

export const isOffline = () => connection() === 'none';

export const useIsOffline = (): boolean => useSyncExternalStore(onConnectionChange, isOffline);

/**
 * Runs the task now or, without a connection, as soon as there is one. What is asked for again then comes a moment later,
 * so the server knows by that time what the task has sent. Answers with a function that calls the wait off.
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
