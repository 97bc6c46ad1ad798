import { useCallback, useRef, useState } from 'react';
import {
  loadMoreOptions,
  loadOptions,
  type OptionList,
  type PagedOptionList,
} from '@/account/preferences/optionLists';
import { loadWithRetry } from '@/platform/retry';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { QueryRecord } from '@/utils/encode';

/** Loads a picker's options into the stores. The page only knows whether the answer could be read. */
export function useOptionList<List extends OptionList>(list: List, retryQuery?: QueryRecord) {
  const [hasFailed, setHasFailed] = useState(false);
  const lastPage = useRef(0);

  const load = useCallback(
    async (further?: QueryRecord) => {
      lastPage.current = 0;
      const outcome = await loadOptions(list, further);
      // Without an answer, `hasFailed` stays as it is.
      if (outcome !== 'unanswered') setHasFailed(outcome === 'unreadable');
    },
    [list],
  );

  return { hasFailed, load, reload: () => load(retryQuery), lastPage };
}

/** Requests the next page, but only once, and returns its number. */
export function loadNextPage(list: PagedOptionList, lastPage: { current: number }): number | undefined {
  const { nextPage } = getOnboardingData(store.getState())[list];
  if (nextPage <= 0 || nextPage === lastPage.current) return undefined;
  lastPage.current = nextPage;
  void loadWithRetry(() => loadMoreOptions(list, nextPage));
  return nextPage;
}
