import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import { FEEDS } from '@/context-store/cases/feeds';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import type { ListRequest } from '@/context-store/types';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { useOneAtATime } from '@/utils/useOneAtATime';
import { reuseIfEqual } from '@/utils/values';
import { cancelOutdatedLoad, selectList, loadFirstPage, loadNextPage } from './filteredList';
import { getEmptyFilter } from './filterPayload';
import { matchesRequest, getListRequest, getNextStep, type ListPage, type ShownService } from './listRequest';

type RenewOptions = {
  /** Clears all filters, but keeps the sort. */
  isUnfiltered?: boolean;
  refreshCount?: number;
  /** Decides whether to show the titles once they arrive. */
  shouldShow?: () => boolean;
  /** The user is waiting, so a failure shows an error message. */
  isUserWaiting?: boolean;
};

const getCurrentEmptyFilter = (pageName: ListPage) =>
  getEmptyFilter(getOnboardingData(store.getState()), pageName);

/** What the page should show. Frozen while the page is covered, as pickers may change the stores back and forth. */
function useListRequest(
  pageName: ListPage,
  service: ShownService | undefined,
  isFocused: boolean,
): ListRequest {
  const now = useSelector(
    (state: RootState) => getListRequest(state, pageName, service),
    (before, next) => reuseIfEqual(before, next) === before,
  );
  const [seen, setSeen] = useState(now);
  const request = isFocused ? reuseIfEqual(seen, now) : seen;
  if (request !== seen) setSeen(request);
  return request;
}

/**
 * The titles below a filter bar. To change the filter, just update the stores: the list compares them with the request
 * it answers, and reloads when they differ.
 */
export function useFilteredList(pageName: ListPage, service?: ShownService) {
  const navigation = useAppNavigation();
  const isFocused = useIsFocused();
  const request = useListRequest(pageName, service, isFocused);
  const feed = useContextStore((state) => state[FEEDS[pageName]]);
  const { titles, asked, load, count } = selectList(feed, request);
  const [isRefresh, setIsRefresh] = useState(false);
  const refreshCount = useRef(0);

  /** The request for the page's current state or, with `isWhole`, for the unfiltered list. */
  const requestNow = useCallback(
    (isWhole?: boolean) => getListRequest(store.getState(), pageName, service, isWhole),
    [pageName, service],
  );
  const isStillWanted = useCallback(
    (list: ListRequest, ...but: 'taste'[]) => matchesRequest(list, requestNow(), ...but),
    [requestNow],
  );
  const isInSight = useCallback(
    (list: ListRequest) => navigation.isFocused() && isStillWanted(list),
    [navigation, isStillWanted],
  );

  /** The titles whose next page was already requested. */
  const askedBeyond = useRef<unknown>(undefined);
  /** The right titles are there, perhaps in the old order. */
  const isOnlySorted = matchesRequest(asked, request, 'sort', 'taste');
  const latest = useRef<{ request?: ListRequest; hasLeft?: boolean }>({});
  const bringUpToDate = useEffectEvent(() => {
    if (!isFocused) return void (latest.current.hasLeft = true);
    const isOther = latest.current.request !== request;
    const isNew = isOther || !!latest.current.hasLeft;
    latest.current = { request };
    // Stop retrying a failed next page once the user switches to another list.
    if (isOther) askedBeyond.current = undefined;
    const step = getNextStep({ asked, request, load, hasTitles: titles.length > 0, isNew });
    if (step === 'keep' && isOther) cancelOutdatedLoad(pageName, request);
    if (step === 'load') void loadFirstPage(pageName, requestNow());
    if (step !== 'give up' || !asked || !isOnlySorted) return;
    dispatchBoth('SORT_DATA', { pageName, ...asked.sort });
    showErrorMessage('Your titles could not be sorted. Please try again.');
  });
  useEffect(() => bringUpToDate(), [isFocused, request, asked, load]);

  /** Clears all filters, but keeps the sort. */
  const clearFilter = useCallback(
    () => dispatchBoth('APPLY_REFINE_FILTER', getCurrentEmptyFilter(pageName)),
    [pageName],
  );

  const isShown = matchesRequest(asked, request, 'taste');
  const hasTitles = isShown && titles.length > 0;
  const hasFailed = !!load?.hasFailed && matchesRequest(load.request, request) && !isOnlySorted;
  // An empty unfiltered list gives way to the loader, and reports failures itself.
  const keepsTitles = hasTitles || request.isFiltered;

  /** Loads new titles. The old ones and the filter bar stay as they are until then. */
  const beginAgain = useCallback(
    async ({ isUnfiltered, refreshCount, shouldShow = () => true, isUserWaiting }: RenewOptions) => {
      const before = requestNow();
      const makeRoom = () => {
        if (!shouldShow()) return false;
        // The bar changes together with the list. On another page, the user may be choosing a different filter.
        navigation.whenInFront(() => {
          if (isUnfiltered && isStillWanted(before, 'taste'))
            dispatchBoth('APPLY_REFINE_FILTER', getCurrentEmptyFilter(pageName));
        });
        return true;
      };
      const wish = { keepsTitles, refreshCount, makeRoom };
      const isDone = await loadFirstPage(pageName, requestNow(isUnfiltered), wish);
      if (!isDone && isUserWaiting && isInSight(before))
        showErrorMessage('New titles could not be loaded. Please try again.');
      return isDone;
    },
    [isInSight, isStillWanted, keepsTitles, navigation, pageName, requestNow],
  );

  const refreshOnce = useOneAtATime();
  const refresh = useCallback(async () => {
    // The server returns different titles for each refresh count from 1 to 10.
    refreshCount.current = (refreshCount.current % 10) + 1;
    setIsRefresh(true);
    await beginAgain({ isUnfiltered: true, refreshCount: refreshCount.current, isUserWaiting: true });
    setIsRefresh(false);
  }, [beginAgain]);

  const handleLoadMore = useCallback(async () => {
    // Titles about to be replaced need no next page, and the end of a list is reported many times.
    if (isRefresh || feed.loadMore || askedBeyond.current === titles) return;
    askedBeyond.current = titles;
    const isWanted = () => askedBeyond.current === titles && isStillWanted(request);
    const load = async () => !(await loadNextPage(pageName, request));
    await loadNextPageWithRetry(load, isWanted, navigation);
  }, [isRefresh, feed.loadMore, titles, pageName, request, isStillWanted, navigation]);

  return {
    status: isShown ? (hasTitles ? 'titles' : 'empty') : hasFailed ? 'failed' : 'waiting',
    /** The user's taste has changed since the titles loaded. */
    isOutdated: hasTitles && !matchesRequest(asked, request),
    /** A filter or plan narrows the list, so there may be more titles than it shows. */
    isNarrowed: request.isFiltered || !!request.plan,
    isFiltered: request.isFiltered,
    /** A React key, so that a different list starts at the top. */
    listKey: request.isFiltered ? 'filtered' : 'whole',
    count,
    clearFilter,
    tryAgain: useCallback(() => void loadFirstPage(pageName, requestNow()), [pageName, requestNow]),
    /** Returns false if loading failed and the old titles stayed. */
    renew: beginAgain,
    feed: {
      data: titles,
      firstPage: asked,
      isRefresh,
      handleOnRefresh: useCallback(() => refreshOnce(refresh), [refreshOnce, refresh]),
      handleLoadMore,
      loadingMore: feed.loadMore,
      currentPage: feed.currentPage,
      firstLikeOrDislik: feed.userFirstLikeOrDislikeClick,
    },
  } as const;
}
