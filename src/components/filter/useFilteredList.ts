import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { loadNextPageWithRetry } from '@/components/page/loadNextPageWithRetry';
import { FEED_KEYS } from '@/context-store/cases/feeds';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import type { ListRequest } from '@/context-store/types';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';
import { reuseIfEqual } from '@/utils/values';
import { cancelOutdatedLoad, getListForRequest, loadFirstPage, loadNextPage } from './listLoading';
import { getEmptyFilter } from './filterPayload';
import {
  matchesRequest,
  getListRequest,
  getNextListStep,
  type FilteredPageName,
  type SelectedService,
} from './listRequest';

type ReloadOptions = {
  /** Whether to clear all filters. The sort order stays. */
  clearFilters?: boolean;
  refreshCount?: number;
  /** Decides whether to show the titles once they arrive. */
  shouldShow?: () => boolean;
  /** If true, a failure shows an error message. */
  isUserWaiting?: boolean;
};

/**
 * Returns the request for the titles that the page should show. It doesn't change while another page is in front,
 * because pickers there may change the stores while the user is still choosing.
 */
function useListRequest(
  pageName: FilteredPageName,
  service: SelectedService | undefined,
  isFocused: boolean,
): ListRequest {
  const currentRequest = useSelector(
    (state: RootState) => getListRequest(state, pageName, { service }),
    (previous, next) => reuseIfEqual(previous, next) === previous,
  );
  const [visibleRequest, setVisibleRequest] = useState(currentRequest);
  const request = isFocused ? reuseIfEqual(visibleRequest, currentRequest) : visibleRequest;
  if (request !== visibleRequest) setVisibleRequest(request);
  return request;
}

/** The titles below a filter bar. To change the filter, just update the stores. The list then reloads if necessary. */
export function useFilteredList(pageName: FilteredPageName, service?: SelectedService) {
  const navigation = useAppNavigation();
  const isFocused = useIsFocused();
  const request = useListRequest(pageName, service, isFocused);
  const storedFeed = useContextStore((state) => state[FEED_KEYS[pageName]]);
  const { titles, answeredRequest, latestLoad, count } = getListForRequest(storedFeed, request);
  const [isRefresh, setIsRefresh] = useState(false);
  const lastRefreshCount = useRef(0);

  const getCurrentRequest = useCallback(
    (options?: { ignoreFilters?: boolean }) =>
      getListRequest(store.getState(), pageName, { service, ...options }),
    [pageName, service],
  );
  const isStillCurrent = useCallback(
    (listRequest: ListRequest, options?: { except: 'taste'[] }) =>
      matchesRequest(listRequest, getCurrentRequest(), options),
    [getCurrentRequest],
  );
  const isStillVisible = useCallback(
    (listRequest: ListRequest) => navigation.isFocused() && isStillCurrent(listRequest),
    [navigation, isStillCurrent],
  );

  const nextPageRequestedFor = useRef<unknown>(undefined);
  const hasMatchingTitles = matchesRequest(answeredRequest, request, { except: ['sort', 'taste'] });
  const lastUpdate = useRef<{ request?: ListRequest; hasLeft?: boolean }>({});
  const updateList = useEffectEvent(() => {
    if (!isFocused) return void (lastUpdate.current.hasLeft = true);
    const hasRequestChanged = lastUpdate.current.request !== request;
    const shouldRetry = hasRequestChanged || !!lastUpdate.current.hasLeft;
    lastUpdate.current = { request };
    // Stop retrying a failed next page once the user switches to another list.
    if (hasRequestChanged) nextPageRequestedFor.current = undefined;
    const nextStep = getNextListStep({
      answeredRequest,
      request,
      latestLoad,
      hasTitles: titles.length > 0,
      shouldRetry,
    });
    if (nextStep === 'keep' && hasRequestChanged) cancelOutdatedLoad(pageName, request);
    if (nextStep === 'load') void loadFirstPage(pageName, getCurrentRequest());
    if (nextStep !== 'give up' || !answeredRequest || !hasMatchingTitles) return;
    // Restore the sort order of the titles that are still on the screen.
    dispatchBoth('SORT_DATA', { pageName, ...answeredRequest.sort });
    showErrorMessage('Your titles could not be sorted. Please try again.');
  });
  useEffect(() => updateList(), [isFocused, request, answeredRequest, latestLoad]);

  const clearFilter = useCallback(
    () => dispatchBoth('APPLY_REFINE_FILTER', getEmptyFilter(getOnboardingData(store.getState()), pageName)),
    [pageName],
  );

  const hasLoaded = matchesRequest(answeredRequest, request, { except: ['taste'] });
  const hasTitles = hasLoaded && titles.length > 0;
  const hasFailed =
    !!latestLoad?.hasFailed && matchesRequest(latestLoad.request, request) && !hasMatchingTitles;
  // While an empty list without filters reloads, show a loader instead.
  const keepTitles = hasTitles || request.isFiltered;

  /** Loads new titles. Until they arrive, the old ones and the filter bar stay as they are. */
  const reload = useCallback(
    async ({ clearFilters, refreshCount, shouldShow = () => true, isUserWaiting }: ReloadOptions) => {
      const previousRequest = getCurrentRequest();
      const beforeShow = () => {
        if (!shouldShow()) return false;
        // Clear the filter bar only now, so that it changes together with the list. If another page is in front, wait
        // until the user returns, because they may be choosing a different filter there.
        navigation.whenVisible(() => {
          if (clearFilters && isStillCurrent(previousRequest, { except: ['taste'] })) clearFilter();
        });
        return true;
      };
      const newRequest = getCurrentRequest({ ignoreFilters: clearFilters });
      const options = { keepTitles, refreshCount, shouldShow: beforeShow };
      const hasSucceeded = await loadFirstPage(pageName, newRequest, options);
      if (!hasSucceeded && isUserWaiting && isStillVisible(previousRequest))
        showErrorMessage('New titles could not be loaded. Please try again.');
      return hasSucceeded;
    },
    [isStillVisible, isStillCurrent, keepTitles, navigation, pageName, getCurrentRequest, clearFilter],
  );

  const runUnlessBusy = useRunUnlessBusy();
  const refresh = useCallback(async () => {
    // The server returns different titles for each refresh count from 1 to 10.
    lastRefreshCount.current = (lastRefreshCount.current % 10) + 1;
    setIsRefresh(true);
    await reload({ clearFilters: true, refreshCount: lastRefreshCount.current, isUserWaiting: true });
    setIsRefresh(false);
  }, [reload]);

  const handleLoadMore = useCallback(async () => {
    // During a refresh, the old titles don't need another page. The other two checks are there because lists call
    // `onEndReached` repeatedly.
    if (isRefresh || storedFeed.loadMore || nextPageRequestedFor.current === titles) return;
    nextPageRequestedFor.current = titles;
    const isStillNeeded = () => nextPageRequestedFor.current === titles && isStillCurrent(request);
    const loadNext = () => loadNextPage(pageName, request);
    await loadNextPageWithRetry(loadNext, isStillNeeded, navigation);
  }, [isRefresh, storedFeed.loadMore, titles, pageName, request, isStillCurrent, navigation]);

  return {
    status: hasLoaded ? (hasTitles ? 'titles' : 'empty') : hasFailed ? 'failed' : 'loading',
    /** Whether the user's taste has changed since the titles were loaded. */
    isOutdated: hasTitles && !matchesRequest(answeredRequest, request),
    /** Whether a filter or the user's plan narrows the list, so there may be more titles than it shows. */
    isNarrowed: request.isFiltered || !!request.plan,
    isFiltered: request.isFiltered,
    /** Use this as the list's React key, so that it starts at the top when the user switches filters on or off. */
    listKey: request.isFiltered ? 'filtered' : 'whole',
    count,
    clearFilter,
    tryAgain: useCallback(
      () => void loadFirstPage(pageName, getCurrentRequest()),
      [pageName, getCurrentRequest],
    ),
    /** Returns false if loading failed and the old titles stayed. */
    reload,
    feed: {
      data: titles,
      scrollResetKey: answeredRequest,
      isRefresh,
      handleOnRefresh: useCallback(() => runUnlessBusy(refresh), [runUnlessBusy, refresh]),
      handleLoadMore,
      loadingMore: storedFeed.loadMore,
      currentPage: storedFeed.currentPage,
      firstLikeOrDislik: storedFeed.userFirstLikeOrDislikeClick,
    },
  } as const;
}
