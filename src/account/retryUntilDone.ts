import { loadWithRetry } from '@/platform/retry';
import { currentClientId } from './currentUser';

/**
 * Runs the task for the current user, and returns whether the first try succeeded. If not, retries until one succeeds,
 * the user changes or `shouldContinue` returns false.
 */
export function retryUntilDone(task: () => Promise<boolean>, shouldContinue = () => true): Promise<boolean> {
  const clientId = currentClientId();
  return loadWithRetry(task, () => currentClientId() === clientId && shouldContinue());
}
