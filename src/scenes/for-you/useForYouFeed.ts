import { useCallback, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { SCREENS } from '@/constants/screens';
import { actions } from '@/context-store/actions';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { useCorvid } from '@/context-store/CorvidContext';
import { checkIfFirstClickLikeDislike } from '@/context-store/deviceFlags';
import { useContextStore } from '@/context-store/StoreProvider';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData, getUserData } from '@/store/selectors';
import { store } from '@/store/store';

const PAGE = 10;

/** The titles that the server recommends, page by page. */
export function useForYouFeed() {
  const { corvid } = useCorvid();
  const isLogin = useSelector((state: RootState) => !!getUserData(state).isLogin);
  const recommendations = useContextStore((state) => state.recommendations);
  const [status, setStatus] = useState<'waiting' | 'ready' | 'failed'>('waiting');
  const [isRefresh, setIsRefresh] = useState(false);
  const refreshCount = useRef(0);

  const ask = useCallback(
    async (wish: { page?: number }) => {
      const { languages } = getOnboardingData(store.getState());
      const { data } = await corvid.fetchRecommendationsV3({
        limit: PAGE,
        lang: getPreferredLanguages(languages.selectedLanguages),
        is_onboarding: false,
        isRefine: false,
        ...(refreshCount.current > 0 && { refresh: true, refreshCount: refreshCount.current }),
        ...wish,
      });
      return data?.data;
    },
    [corvid],
  );

  const load = useCallback(async () => {
    setStatus('waiting');
    actionDispatch(actions.INITIATE_FETCH_RECOMMENDATIONS, { pageName: SCREENS.FOR_YOU });
    const response = await ask({});
    if (response) actionDispatch(actions.FETCH_RECOMMENDATIONS_SUCCESS, { response });
    else actionDispatch(actions.FETCH_RECOMMENDATIONS_FAILURE);
    setStatus(response?.result?.length ? 'ready' : 'failed');
  }, [ask]);

  useEffect(() => {
    void load();
    void checkIfFirstClickLikeDislike().then(
      (isFirst) => isFirst && actionDispatch(actions.USER_FIRST_LIKE_DISLIKE_CLICK, true),
    );
  }, [load]);

  const refresh = useCallback(async () => {
    setIsRefresh(true);
    refreshCount.current += 1;
    const response = await ask({});
    // What is on the screen is better than an error in its place.
    if (response?.result?.length) actionDispatch(actions.FETCH_RECOMMENDATIONS_SUCCESS, { response });
    setIsRefresh(false);
  }, [ask]);

  const handleLoadMore = useCallback(async () => {
    const { nextPage, loadMore } = contextStore.getState().recommendations;
    if (!nextPage || loadMore) return;
    const countBefore = refreshCount.current;
    actionDispatch(actions.INITIATE_MORE_RECOMMENDATIONS);
    const response = await ask({ page: nextPage });
    // A page of the feed as it was before a refresh does not belong below the new titles.
    const isOutdated = countBefore !== refreshCount.current;
    if (response && !isOutdated) actionDispatch(actions.FETCH_MORE_RECOMMENDATIONS_SUCCESS, { response });
    else actionDispatch(actions.FETCH_MORE_RECOMMENDATIONS_FAILURE);
  }, [ask]);

  return {
    status,
    load,
    refresh,
    isRefresh,
    handleLoadMore,
    isLogin,
    data: recommendations.data,
    currentPage: recommendations.currentPage,
    loadingMore: recommendations.loadMore,
    firstLikeOrDislik: recommendations.userFirstLikeOrDislikeClick,
  };
}
