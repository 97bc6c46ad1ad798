import { loadWithRetry } from '@/platform/retry';
import type { AppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';

/**
 * Loads the next page of a list, with retries. Returns whether the first attempt succeeded. If not, tells users who are
 * still on the page that the list isn't complete yet.
 */
export async function loadNextPageWithRetry(
  load: () => Promise<boolean>,
  isStillNeeded: () => boolean,
  navigation: Pick<AppNavigation, 'isFocused'>,
): Promise<boolean> {
  const hasLoaded = await loadWithRetry(load, isStillNeeded);
  if (!hasLoaded && isStillNeeded() && navigation.isFocused())
    showErrorMessage('The rest of the list is taking a while to load.');
  return hasLoaded;
}
