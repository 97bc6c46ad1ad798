import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { bringNextPage } from '@/components/page/bringNextPage';
import { FEEDS } from '@/context-store/cases/feeds';
import { useContextStore } from '@/context-store/StoreProvider';
import type { ListRequest } from '@/context-store/types';
import { whenConnected } from '@/platform/whenConnected';
import { onBoardingReducer } from '@/store/reducers/onboarding';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { dispatchGlobal, store } from '@/store/store';
import type { RefineFilterPayload } from '@/store/types';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';
import { useOneAtATime } from '@/utils/useOneAtATime';
import { unlessSame } from '@/utils/values';
import { callOffOthers, firstPageUnderWay, listIn, loadFirstPage, loadNextPage } from './filteredList';
import { noFilter } from './filterPayload';
import { fits, listRequest, stepOf, type ListPage, type ShownService } from './listRequest';

type Renewal = {
  filter?: RefineFilterPayload;
  refreshCount?: number;
  /** For titles that nobody has asked for: whether they may come now. Nobody is told that they have not. */
  mayCome?: () => boolean;
};

const stateWith = (filter?: RefineFilterPayload): RootState => {
  const state = store.getState();
  const applied = { type: 'APPLY_REFINE_FILTER', payload: filter };
  return filter
    ? { ...state, onBoardingReducer: onBoardingReducer(state.onBoardingReducer, applied) }
    : state;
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

  /** What the page speaks of at this moment, or would speak of with another filter. */
  const requestNow = useCallback(
    (filter?: RefineFilterPayload) => listRequest(stateWith(filter), pageName, service),
    [pageName, service],
  );
  const isStillWanted = useCallback(
    (list: ListRequest, but?: 'taste') => fits(list, requestNow(), but),
    [requestNow],
  );
  const isInSight = useCallback(
    (list: ListRequest) => navigation.isFocused() && isStillWanted(list),
    [navigation, isStillWanted],
  );

  const latest = useRef<ListRequest>(undefined);
  /** The titles whose next page has been asked for. */
  const askedBeyond = useRef<unknown>(undefined);
  const bringUpToDate = useEffectEvent(() => {
    if (!isFocused) return;
    const isNew = latest.current !== request;
    latest.current = request;
    // A next page that has failed is no longer tried once somebody looks at another list.
    if (isNew) askedBeyond.current = undefined;
    const underWay = firstPageUnderWay(pageName, request);
    const step = stepOf({ asked, request, underWay, hasTitles: titles.length > 0, isNew });
    if (step === 'keep') return isNew ? callOffOthers(pageName, request) : undefined;
    if (step === 'wait') return;
    const load = async () => {
      const wanted = requestNow();
      if ((await loadFirstPage(pageName, wanted)) || !asked || !isInSight(wanted)) return;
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
    () => dispatchGlobal('APPLY_REFINE_FILTER', everything(pageName)),
    [pageName],
  );

  const isShown = fits(asked, request, 'taste');
  const hasTitles = isShown && titles.length > 0;
  // An empty list that is whole gives way to the loader, and tells by itself when it has failed.
  const keepsTitles = hasTitles || request.isFiltered;

  /** Brings new titles. Those of before stay until then, with all that the bar says; then `filter` counts. */
  const beginAgain = useCallback(
    async ({ filter, refreshCount, mayCome }: Renewal) => {
      const before = requestNow();
      const makeRoom = () => {
        if (mayCome && !mayCome()) return false;
        // The bar changes together with the list. Whoever is elsewhere may be choosing another filter there.
        navigation.whenInFront(() => {
          if (filter && isStillWanted(before, 'taste')) dispatchGlobal('APPLY_REFINE_FILTER', filter);
        });
        return true;
      };
      const wish = { keepsTitles, refreshCount, makeRoom };
      const isDone = await loadFirstPage(pageName, requestNow(filter), wish);
      if (!isDone && !mayCome && isInSight(before))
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
    await beginAgain({ filter: everything(pageName), refreshCount: refreshCount.current });
    setIsRefresh(false);
  }, [beginAgain, pageName]);

  const handleLoadMore = useCallback(async () => {
    // Titles that are about to be replaced have no next page, and the end of a list is reached many times.
    if (isRefresh || feed.loadMore || askedBeyond.current === titles) return;
    askedBeyond.current = titles;
    const isWanted = () => askedBeyond.current === titles && isStillWanted(request);
    const load = async () => !(await loadNextPage(pageName, request));
    await bringNextPage(load, isWanted, () => isInSight(request));
  }, [isRefresh, feed.loadMore, titles, pageName, request, isInSight, isStillWanted]);

  return {
    status: !isShown ? 'waiting' : asked?.hasFailed ? 'failed' : titles.length ? 'titles' : 'empty',
    /** Something narrows the list, so that there can be more than what it shows. */
    isNarrowed: request.isFiltered || !!request.plan,
    /** Another one is another list, which begins at its top. */
    listKey: request.isFiltered ? 'filtered' : 'whole',
    count,
    clearFilter,
    tryAgain: useCallback(() => void loadFirstPage(pageName, requestNow()), [pageName, requestNow]),
    /** Brings new titles, and the whole list. Answers "no" when those of before are still there, for want of others. */
    renew: useCallback(
      (mayCome?: () => boolean) =>
        beginAgain({ filter: request.isFiltered ? everything(pageName) : undefined, mayCome }),
      [beginAgain, pageName, request.isFiltered],
    ),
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
