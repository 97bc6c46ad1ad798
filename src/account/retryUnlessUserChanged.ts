import { loadWithRetry } from '@/platform/retry';
import { getCurrentClientId } from './currentUser';

/**
 * Runs the task for the current user, and returns whether the first attempt succeeded. If not, keeps retrying in the
 * background until one succeeds, the user changes or `shouldContinue` returns false.
 */
export function retryUnlessUserChanged(
  task: () => Promise<boolean>,
  shouldContinue = () => true,
): Promise<boolean> {
  const clientId = getCurrentClientId();
  return loadWithRetry(task, () => getCurrentClientId() === clientId && shouldContinue());
}
