import { loadWithRetry } from '@/platform/retry';
import { currentClientId } from './currentUser';

/**
 * Runs `ask` for the current user and returns whether the first try succeeded. Otherwise retries until it succeeds, the
 * user changes or it isn't wanted anymore.
 */
export function retryUntilDone(ask: () => Promise<boolean>, isWanted = () => true): Promise<boolean> {
  const person = currentClientId();
  return loadWithRetry(ask, () => currentClientId() === person && isWanted());
}
