import { useCallback, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { keepRecommendationBasis } from '@/account/preferences/recommendationBasis';
import { trackLoadError } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { listRun, narrow } from '@/components/filter/filteredList';
import { appliedFilter, noFilter } from '@/components/filter/filterPayload';
import { furtherPages, nextRefreshCount } from '@/components/filter/furtherPages';
import { SCREENS } from '@/constants/screens';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import { deviceInfo } from '@/platform/deviceInfo';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData, getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { showErrorMessage } from '@/utils/flashMessages';
import { filteredPageRequest, tasteRequest } from './forYouRequest';

const PAGE = SCREENS.FOR_YOU;
const preferences = () => getOnboardingData(store.getState());
const isFiltered = () => preferences().refine.forYou.applyFilter;

function clearFilter(): void {
  const { sortIndex, sortType } = preferences().refine.forYou;
  dispatchBoth('APPLY_REFINE_FILTER', noFilter(preferences(), PAGE));
  // The sort stays.
  actionDispatch('SORT_DATA', { pageName: PAGE, sortIndex, sortType: sortType ?? '' });
}

/** Asks once more for what the filter in force lets through. */
const loadFiltered = () => narrow(appliedFilter(preferences(), PAGE), { needsList: true });

const plainWish = (wish: { page?: number; refreshCount?: number }) =>
  tasteRequest(preferences(), { isSignedIn: !!getUserData(store.getState()).userId, ...wish });

type LoadWish = {
  /** Shows the whole feed again. */
  clears?: boolean;
  /** A pull at the top: the titles stay until others have come. */
  refreshes?: boolean;
};

/** The titles that the server recommends, page by page: the plain feed and, beside it, the filtered one. */
export function useForYouFeed() {
  const hasFilter = useSelector((state: RootState) => getOnboardingData(state).refine.forYou.applyFilter);
  const feed = useContextStore((state) => state.recommendations);
  const [problem, setProblem] = useState<'failed' | 'empty'>();
  const [isRefresh, setIsRefresh] = useState(false);
  const refreshCount = useRef(0);

  const load = useCallback(async ({ clears = false, refreshes = false }: LoadWish = {}) => {
    const keepsTitles = refreshes && !isFiltered() && contextStore.getState().recommendations.data.length > 0;
    // From here on a changed preference asks for another feed. Nothing else does by itself: a server that is down would
    // be asked without end.
    dispatchBoth('UPDATE_FORYOU_SYNC_STATUS', false);
    if (clears || refreshes) clearFilter();
    const isNewest = listRun(PAGE).begin();
    if (!keepsTitles) actionDispatch('INITIATE_FETCH_RECOMMENDATIONS', { pageName: PAGE });
    // The plain feed has been emptied, so whoever takes the filter back has it loaded then.
    if (isFiltered()) return void loadFiltered();
    setIsRefresh(refreshes);
    if (refreshes) refreshCount.current = nextRefreshCount(refreshCount.current);

    const { data: answer } = await corvidApi.fetchRecommendationsV3({
      ...plainWish(refreshes ? { refreshCount: refreshCount.current } : {}),
      ...(refreshes && { unique_id: deviceInfo.uniqueId() }),
    });
    setIsRefresh(false);
    keepRecommendationBasis(answer?.data);
    if (!isNewest()) return;

    if (answer?.data.result) {
      setProblem(answer.data.result.length ? undefined : 'empty');
      actionDispatch('FETCH_RECOMMENDATIONS_SUCCESS', { response: answer.data });
      return;
    }
    trackLoadError('recommendationsforyouerror', 'Undefined');
    // What is on the screen is better than an error in its place.
    if (keepsTitles) return showErrorMessage('New titles could not be loaded. Please try again.');
    setProblem('failed');
    actionDispatch('FETCH_RECOMMENDATIONS_FAILURE');
  }, []);

  const refresh = useCallback(() => {
    void load({ refreshes: true });
    analyticsTracker.trackAppsFlyerEvents('searched');
  }, [load]);

  const [goOn] = useState(() =>
    furtherPages(PAGE, {
      plain: (page) =>
        corvidApi.fetchRecommendationsV3(plainWish({ page, refreshCount: refreshCount.current })),
      filtered: (page) => corvidApi.fetchRecommendationsV3(filteredPageRequest(preferences(), page)),
    }),
  );
  // Titles that are about to be replaced have no next page.
  const handleLoadMore = useCallback(() => void (isRefresh || goOn()), [isRefresh, goOn]);

  const data = hasFilter ? feed.filteredData : feed.data;
  return {
    view: viewOf({
      isLoading: feed.loading,
      hasFilter,
      hasFilteredPage: feed.defaultFilterPageIndex > 0,
      hasPlainPage: (feed.currentPage ?? 0) > 0,
      hasTitles: data.length > 0,
      problem,
    }),
    load,
    loadFiltered,
    refresh,
    isRefresh,
    handleLoadMore,
    data,
    currentPage: feed.currentPage,
    loadingMore: feed.loadMore,
    firstLikeOrDislik: feed.userFirstLikeOrDislikeClick,
  };
}

type Look = {
  isLoading: boolean;
  hasFilter: boolean;
  /** The filtered titles have come, were it none. */
  hasFilteredPage: boolean;
  /** So have the plain ones. "My Subscription" narrows them without being a filter. */
  hasPlainPage: boolean;
  hasTitles: boolean;
  problem?: 'failed' | 'empty';
};

function viewOf({ isLoading, hasFilter, hasFilteredPage, hasPlainPage, hasTitles, problem }: Look) {
  if (isLoading) return 'waiting';
  if (hasTitles) return 'titles';
  if (hasFilter) return hasFilteredPage ? 'noResults' : 'filterFailed';
  return problem ?? (hasPlainPage ? 'noResults' : 'failed');
}
