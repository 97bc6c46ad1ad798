import { useCallback, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { trackLoadError } from '@/analytics/analyticsParams';
import { corvidApi } from '@/api/corvidApi';
import type { ApiResult } from '@/api/httpClients';
import { askForServiceTitles, listRun, narrow, type ShownService } from '@/components/filter/filteredList';
import { appliedFilter, noFilter } from '@/components/filter/filterPayload';
import { furtherPages, nextRefreshCount } from '@/components/filter/furtherPages';
import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import { deviceInfo } from '@/platform/deviceInfo';
import { usePageLoad } from '@/components/page/usePageLoad';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import type { PageAnswer } from '@/store/types';
import type { QueryRecord } from '@/utils/encode';
import { showErrorMessage } from '@/utils/flashMessages';
import { providerTitlesQuery } from './providerTitlesQuery';

type ServiceAnswer = PageAnswer & { movies?: TitleRecord[]; shows?: TitleRecord[] };

const PAGE = SCREENS.FOR_YOU_SHOWS_AND_MOVIES;
const preferences = () => getOnboardingData(store.getState());
const isFiltered = () => preferences().refine.forYouMoviesAndShows.applyFilter;
const clearFilter = () => dispatchBoth('APPLY_REFINE_FILTER', noFilter(preferences(), PAGE));

const askForTitles = (query: QueryRecord, isAboutShows: boolean): Promise<ApiResult<ServiceAnswer>> =>
  isAboutShows ? corvidApi.getAllShows(query) : corvidApi.getAllMovies(query);

/** The films or the series of one service, page by page: all of them and, beside them, the filtered ones. */
export function useProviderTitles(service: ShownService) {
  const hasFilter = useSelector(
    (state: RootState) => getOnboardingData(state).refine.forYouMoviesAndShows.applyFilter,
  );
  const feed = useContextStore((state) => state.recommendationsForShowsAndMovies);
  const [hasFailed, setHasFailed] = useState(false);
  const [isRefresh, setIsRefresh] = useState(false);
  const refreshCount = useRef(0);
  const { name, isAboutShows = false } = service;

  const ask = useCallback(
    (wish: { page?: number; refreshCount?: number }) => {
      const query = {
        ...providerTitlesQuery(preferences(), name, wish),
        ...(wish.refreshCount && !wish.page && { unique_id: deviceInfo.uniqueId() }),
      };
      return askForTitles(query, isAboutShows);
    },
    [name, isAboutShows],
  );

  const load = useCallback(
    async ({ refreshes = false } = {}) => {
      const { data: shown } = contextStore.getState().recommendationsForShowsAndMovies;
      const keepsTitles = refreshes && !isFiltered() && shown.length > 0;
      if (refreshes) {
        clearFilter();
        refreshCount.current = nextRefreshCount(refreshCount.current);
      }
      const isNewest = listRun(PAGE).begin();
      if (!keepsTitles)
        actionDispatch('INITIATE_FETCH_RECOMMENDATIONS_MOVIES_AND_SHOWS', { isMovies: !isAboutShows });
      setIsRefresh(refreshes);
      const { data: answer } = await ask(refreshes ? { refreshCount: refreshCount.current } : {});
      setIsRefresh(false);
      if (!isNewest()) return;
      if (answer?.data.movies ?? answer?.data.shows) {
        setHasFailed(false);
        actionDispatch('FETCH_RECOMMENDATIONS_SUCCESS_FOR_MOVIES_AND_SHOWS', { response: answer!.data });
        return;
      }
      trackLoadError('recommendationsforyouerror', 'The titles did not load');
      // What is on the screen is better than an error in its place.
      if (keepsTitles) return showErrorMessage('New titles could not be loaded. Please try again.');
      setHasFailed(true);
      actionDispatch('FETCH_RECOMMENDATIONS_FAILURE_FOR_MOVIES_AND_SHOWS');
    },
    [ask, isAboutShows],
  );

  usePageLoad(() => load());
  // A visit begins with everything that its service has, and not with the titles of the last one.
  useEffect(() => {
    // "Select All" on another page ticks everything here as well.
    clearFilter();
    return () => {
      listRun(PAGE).end();
      clearFilter();
      actionDispatch('INITIATE_FETCH_RECOMMENDATIONS_MOVIES_AND_SHOWS', { isMovies: true });
    };
  }, []);

  const [goOn] = useState(() =>
    furtherPages(PAGE, {
      plain: (page) => ask({ page, refreshCount: refreshCount.current }),
      filtered: (page) => askForServiceTitles(appliedFilter(preferences(), PAGE), service, page),
    }),
  );

  const data = hasFilter ? feed.filteredData : feed.data;
  const hasLoaded = hasFilter ? feed.defaultFilterPageIndex > 0 : !hasFailed;
  const view = feed.loading ? 'waiting' : data.length ? 'titles' : hasLoaded ? 'noResults' : 'failed';
  return {
    view,
    count: hasFilter ? feed.totalCountForRefine : feed.totalCount,
    tryAgain: () =>
      hasFilter ? narrow(appliedFilter(preferences(), PAGE), { service, needsList: true }) : void load(),
    feed: {
      data,
      isRefresh,
      handleOnRefresh: useCallback(() => void load({ refreshes: true }), [load]),
      // Titles that are about to be replaced have no next page.
      handleLoadMore: useCallback(() => void (isRefresh || goOn()), [isRefresh, goOn]),
      loadingMore: feed.loadMore,
      firstLikeOrDislik: feed.userFirstLikeOrDislikeClick,
    },
  };
}
