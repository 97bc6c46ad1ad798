import { loadWithRetry } from '@/platform/retry';
import type { AppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';

/**
 * Loads the next page of a list, with retries. Returns whether the first attempt succeeded. If it failed and the user
 * can still see the list, shows a message that the rest is taking a while.
 */
export async function loadNextPageWithRetry(
  load: () => Promise<boolean>,
  isStillNeeded: () => boolean,
  navigation: Pick<AppNavigation, 'isFocused'>,
): Promise<boolean> {
  const hasLoadedOnFirstTry = await loadWithRetry(load, isStillNeeded);
  if (!hasLoadedOnFirstTry && isStillNeeded() && navigation.isFocused())
    showErrorMessage('The rest of the list is taking a while to load.');
  return hasLoadedOnFirstTry;
}
