import { useCallback, useRef, useState } from 'react';
import {
  loadOptionsPage,
  loadOptions,
  type OptionListName,
  type PagedOptionListName,
} from '@/account/preferences/optionLists';
import { loadWithRetry } from '@/platform/retry';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { QueryParams } from '@/utils/buildUrl';

/** Lets a picker load its options. `reload` is for "Try Again", and adds `retryQuery` to the request. */
export function useOptionLoader<List extends OptionListName>(listName: List, retryQuery?: QueryParams) {
  const [isUnreadable, setIsUnreadable] = useState(false);
  const lastRequestedPage = useRef(0);

  const load = useCallback(
    async (query?: QueryParams) => {
      lastRequestedPage.current = 0;
      const outcome = await loadOptions(listName, query);
      if (outcome !== 'unavailable') setIsUnreadable(outcome === 'unreadable');
    },
    [listName],
  );

  return { isUnreadable, load, reload: () => load(retryQuery), lastRequestedPage };
}

/**
 * Starts loading the next page, and returns its number. Returns undefined if there is none, or if it was already
 * requested.
 */
export function loadNextOptionsPage(
  listName: PagedOptionListName,
  lastRequestedPage: { current: number },
): number | undefined {
  const { nextPage } = getOnboardingData(store.getState())[listName];
  if (nextPage <= 0 || nextPage === lastRequestedPage.current) return undefined;
  lastRequestedPage.current = nextPage;
  void loadWithRetry(() => loadOptionsPage(listName, nextPage));
  return nextPage;
}
