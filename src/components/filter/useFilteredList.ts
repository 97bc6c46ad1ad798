import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { bringNextPage } from '@/components/page/bringNextPage';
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
import { unlessSame } from '@/utils/values';
import { callOffOthers, listIn, loadFirstPage, loadNextPage } from './filteredList';
import { noFilter } from './filterPayload';
import { fits, listRequest, stepOf, type ListPage, type ShownService } from './listRequest';

type Renewal = {
  /** Takes back what narrows the list, but for the sort. */
  isWhole?: boolean;
  refreshCount?: number;
  /** Whether the titles may come, once they are there. */
  mayCome?: () => boolean;
  /** Somebody waits for them, and hears when they cannot be had. */
  isAwaited?: boolean;
};

const everything = (pageName: ListPage) => noFilter(getOnboardingData(store.getState()), pageName);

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
 * The titles below a filter bar. Whoever changes what the bar says only tells the stores: the list knows what it
 * was asked for, and loads anew once that is something else.
 */
export function useFilteredList(pageName: ListPage, service?: ShownService) {
  const navigation = useAppNavigation();
  const isFocused = useIsFocused();
  const request = useRequest(pageName, service, isFocused);
  const feed = useContextStore((state) => state[FEEDS[pageName]]);
  const { titles, asked, load, count } = listIn(feed, request);
  const [isRefresh, setIsRefresh] = useState(false);
  const refreshCount = useRef(0);

  /** What the page speaks of at this moment, or would speak of if nothing narrowed it. */
  const requestNow = useCallback(
    (isWhole?: boolean) => listRequest(store.getState(), pageName, service, isWhole),
    [pageName, service],
  );
  const isStillWanted = useCallback(
    (list: ListRequest, ...but: 'taste'[]) => fits(list, requestNow(), ...but),
    [requestNow],
  );
  const isInSight = useCallback(
    (list: ListRequest) => navigation.isFocused() && isStillWanted(list),
    [navigation, isStillWanted],
  );

  /** The titles whose next page has been asked for. */
  const askedBeyond = useRef<unknown>(undefined);
  /** The same titles are there in the order of before. */
  const isOnlySorted = fits(asked, request, 'sort', 'taste');
  const latest = useRef<{ request?: ListRequest; hasLeft?: boolean }>({});
  const bringUpToDate = useEffectEvent(() => {
    if (!isFocused) return void (latest.current.hasLeft = true);
    const isOther = latest.current.request !== request;
    const isNew = isOther || !!latest.current.hasLeft;
    latest.current = { request };
    // A next page that has failed is no longer tried once somebody looks at another list.
    if (isOther) askedBeyond.current = undefined;
    const step = stepOf({ asked, request, load, hasTitles: titles.length > 0, isNew });
    if (step === 'keep' && isOther) callOffOthers(pageName, request);
    if (step === 'load') void loadFirstPage(pageName, requestNow());
    if (step !== 'give up' || !asked || !isOnlySorted) return;
    dispatchBoth('SORT_DATA', { pageName, ...asked.sort });
    showErrorMessage('Your titles could not be sorted. Please try again.');
  });
  useEffect(() => bringUpToDate(), [isFocused, request, asked, load]);

  /** Shows the whole list again. The sort stays. */
  const clearFilter = useCallback(
    () => dispatchBoth('APPLY_REFINE_FILTER', everything(pageName)),
    [pageName],
  );

  const isShown = fits(asked, request, 'taste');
  const hasTitles = isShown && titles.length > 0;
  const hasFailed = !!load?.hasFailed && fits(load.request, request) && !isOnlySorted;
  // An empty list that is whole gives way to the loader, and tells by itself when it has failed.
  const keepsTitles = hasTitles || request.isFiltered;

  /** Brings new titles. Those of before stay until then, with all that the bar says. */
  const beginAgain = useCallback(
    async ({ isWhole, refreshCount, mayCome = () => true, isAwaited }: Renewal) => {
      const before = requestNow();
      const makeRoom = () => {
        if (!mayCome()) return false;
        // The bar changes together with the list. Whoever is elsewhere may be choosing another filter there.
        navigation.whenInFront(() => {
          if (isWhole && isStillWanted(before, 'taste'))
            dispatchBoth('APPLY_REFINE_FILTER', everything(pageName));
        });
        return true;
      };
      const wish = { keepsTitles, refreshCount, makeRoom };
      const isDone = await loadFirstPage(pageName, requestNow(isWhole), wish);
      if (!isDone && isAwaited && isInSight(before))
        showErrorMessage('New titles could not be loaded. Please try again.');
      return isDone;
    },
    [isInSight, isStillWanted, keepsTitles, navigation, pageName, requestNow],
  );

  const refreshOnce = useOneAtATime();
  const refresh = useCallback(async () => {
    // Pulls at the top are counted from 1 to 10. The server answers each with other titles.
    refreshCount.current = (refreshCount.current % 10) + 1;
    setIsRefresh(true);
    await beginAgain({ isWhole: true, refreshCount: refreshCount.current, isAwaited: true });
    setIsRefresh(false);
  }, [beginAgain]);

  const handleLoadMore = useCallback(async () => {
    // Titles that are about to be replaced have no next page, and the end of a list is reached many times.
    if (isRefresh || feed.loadMore || askedBeyond.current === titles) return;
    askedBeyond.current = titles;
    const isWanted = () => askedBeyond.current === titles && isStillWanted(request);
    const load = async () => !(await loadNextPage(pageName, request));
    await bringNextPage(load, isWanted, navigation);
  }, [isRefresh, feed.loadMore, titles, pageName, request, isStillWanted, navigation]);

  return {
    status: isShown ? (hasTitles ? 'titles' : 'empty') : hasFailed ? 'failed' : 'waiting',
    /** The titles go by another taste than the person has now. */
    isOutdated: hasTitles && !fits(asked, request),
    /** Something narrows the list, so that there can be more than what it shows. */
    isNarrowed: request.isFiltered || !!request.plan,
    isFiltered: request.isFiltered,
    /** Another one is another list, which begins at its top. */
    listKey: request.isFiltered ? 'filtered' : 'whole',
    count,
    clearFilter,
    tryAgain: useCallback(() => void loadFirstPage(pageName, requestNow()), [pageName, requestNow]),
    /** Answers "no" when the titles of before are still there, for want of others. */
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
