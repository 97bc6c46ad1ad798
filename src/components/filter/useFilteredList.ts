import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { bringNextPage } from '@/components/page/bringNextPage';
import { useContextStore } from '@/context-store/StoreProvider';
import type { ListRequest } from '@/context-store/types';
import { whenConnected } from '@/platform/whenConnected';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { dispatchGlobal, store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { useOneAtATime } from '@/utils/useOneAtATime';
import { unlessSame } from '@/utils/values';
import { callOffOthers, FEEDS, firstPageUnderWay, listIn, loadFirstPage, loadNextPage } from './filteredList';
import { appliedFilter, noFilter } from './filterPayload';
import { fits, listRequest, stepOf, type ListPage, type ShownService } from './listRequest';

/** What the page speaks of. While it is covered, pickers may change the stores back and forth: it stays as it is. */
function useRequest(pageName: ListPage, service: ShownService | undefined, isFocused: boolean): ListRequest {
  const now = useSelector(
    (state: RootState) => listRequest(state, pageName, service),
    (before, next) => unlessSame(before, next) === before,
  );
  const [seen, setSeen] = useState(now);
  const request = isFocused ? unlessSame(seen, now) : seen;
  if (request !== seen) setSeen(request);
  return request;
}

/**
 * The titles below a filter bar. Whoever changes what the bar says only tells the global store: the list knows what it
 * was asked for, and loads anew once that is something else.
 */
export function useFilteredList(pageName: ListPage, service?: ShownService) {
  const navigation = useAppNavigation();
  const isFocused = useIsFocused();
  const request = useRequest(pageName, service, isFocused);
  const feed = useContextStore((state) => state[FEEDS[pageName]]);
  const { titles, asked, count } = listIn(feed, request);
  const [isRefresh, setIsRefresh] = useState(false);
  const refreshCount = useRef(0);

  const isStillWanted = useCallback(
    (list: ListRequest, but?: 'taste') => fits(list, listRequest(store.getState(), pageName, service), but),
    [pageName, service],
  );
  const isInSight = useCallback(
    (list: ListRequest) => navigation.isFocused() && isStillWanted(list),
    [navigation, isStillWanted],
  );

  const latest = useRef<ListRequest>(undefined);
  const bringUpToDate = useEffectEvent(() => {
    if (!isFocused) return;
    const isNew = latest.current !== request;
    latest.current = request;
    const underWay = firstPageUnderWay(pageName, request);
    const step = stepOf({ asked, request, underWay, hasTitles: titles.length > 0, isNew });
    if (step === 'keep') return callOffOthers(pageName, request);
    if (step === 'wait') return;
    const load = async () => {
      const failure = await loadFirstPage(pageName, service, { keepsTitles: true });
      if (!failure || !asked || !isInSight(failure)) return;
      dispatchGlobal('SORT_DATA', { pageName, ...asked.sort });
      showErrorMessage('Your titles could not be sorted. Please try again.');
    };
    if (step === 'load when connected') return whenConnected(() => void load());
    void load();
  });
  const isRight = fits(asked, request);
  useEffect(() => bringUpToDate(), [isFocused, isRight, request]);

  /** Shows the whole list again. The sort stays. */
  const clearFilter = useCallback(
    () => dispatchGlobal('APPLY_REFINE_FILTER', noFilter(getOnboardingData(store.getState()), pageName)),
    [pageName],
  );

  const refreshOnce = useOneAtATime();
  const refresh = useCallback(async () => {
    const filter = appliedFilter(getOnboardingData(store.getState()), pageName);
    clearFilter();
    // Pulls at the top are counted from 1 to 10. The server answers each with other titles.
    refreshCount.current = (refreshCount.current % 10) + 1;
    setIsRefresh(true);
    const wish = { keepsTitles: true, refreshCount: refreshCount.current };
    const failure = await loadFirstPage(pageName, service, wish);
    setIsRefresh(false);
    if (!failure) return;
    if (isInSight(failure)) showErrorMessage('New titles could not be loaded. Please try again.');
    // Nobody loses a filter for titles that have not come. Whoever is elsewhere may be choosing another one there.
    navigation.whenInFront(() => {
      if (isStillWanted(failure, 'taste')) dispatchGlobal('APPLY_REFINE_FILTER', filter);
    });
  }, [clearFilter, isInSight, isStillWanted, navigation, pageName, service]);

  const askedBeyond = useRef<unknown>(undefined);
  const handleLoadMore = useCallback(async () => {
    // Titles that are about to be replaced have no next page, and the end of a list is reached many times.
    if (isRefresh || feed.loadMore || askedBeyond.current === titles) return;
    askedBeyond.current = titles;
    const isWanted = () => askedBeyond.current === titles && isStillWanted(request);
    const load = async () => !(await loadNextPage(pageName, request));
    await bringNextPage(load, isWanted, () => isInSight(request));
  }, [isRefresh, feed.loadMore, titles, pageName, request, isInSight, isStillWanted]);

  const isShown = fits(asked, request, 'taste');
  return {
    status: !isShown ? 'waiting' : asked?.hasFailed ? 'failed' : titles.length ? 'titles' : 'empty',
    /** Something narrows the list, so that there can be more than what it shows. */
    isNarrowed: request.isFiltered || !!request.plan,
    /** Another one is another list, which begins at its top. */
    listKey: request.isFiltered ? 'filtered' : 'whole',
    count,
    clearFilter,
    tryAgain: useCallback(() => void loadFirstPage(pageName, service), [pageName, service]),
    /** Begins again with the whole list. Answers "no" when that has failed and the titles of before are still there. */
    renew: useCallback(
      async (wish?: { keepsTitles: boolean }) => {
        clearFilter();
        return !(await loadFirstPage(pageName, service, wish));
      },
      [clearFilter, pageName, service],
    ),
    feed: {
      data: titles,
      isRefresh,
      handleOnRefresh: useCallback(() => refreshOnce(refresh), [refreshOnce, refresh]),
      handleLoadMore,
      loadingMore: feed.loadMore,
      currentPage: feed.currentPage,
      firstLikeOrDislik: feed.userFirstLikeOrDislikeClick,
    },
  } as const;
}
