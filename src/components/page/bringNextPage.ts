import { bringInTime } from '@/platform/askAgain';
import type { AppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';

/**
 * Brings the next page of a list, however long it takes, and answers whether it has come at once. Whoever sees the list
 * end meanwhile hears that there is more.
 */
export async function bringNextPage(
  load: () => Promise<boolean>,
  isWanted: () => boolean,
  page: Pick<AppNavigation, 'isFocused'>,
): Promise<boolean> {
  const isThere = await bringInTime(load, isWanted);
  if (!isThere && isWanted() && page.isFocused())
    showErrorMessage('The rest of the list could not be loaded yet.');
  return isThere;
}
