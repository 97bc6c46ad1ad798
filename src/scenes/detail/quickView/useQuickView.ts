import { useEffect, useMemo, useRef, useState } from 'react';
import { isWaitingForServer, toggleLike } from '@/account/titles/likes';
import { useRegisterPageTitles } from '@/account/titles/usePageTitles';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import * as smartlook from '@/platform/measuring/smartlook';
import { useLoad } from '@/platform/useLoad';
import { movieData, movieDataFailure, movieDataSuccess } from '@/store/actions/titles';
import { store } from '@/store/store';
import { useAppNavigation, useLeavePage, usePageParams } from '@/utils/appNavigation';
import { createRunTracker } from '@/utils/runTracker';
import { titleDetailParams } from '@/utils/title/titleDetailParams';
import { isFreeVideo, showingLink, findOnPageVideo } from '@/utils/title/showings';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { markTitleFlags, titleOfCard } from '@/account/titles/markTitleFlags';
import { quickViewKind, reportLike, reportQuickView, reportWatch } from './quickViewEvents';
import { fetchSimilarTitles } from './similarTitles';

type LoadState = { state: 'waiting' | 'ready' | 'failed'; title?: TitleRecord };

/** Provides the title of the sheet: first the tapped card's data, then the server's. */
export function useQuickView() {
  const params = usePageParams<'IntermediateScreen'>();
  const { clickedData, seoKey, seoUrl1 = '', seoUrl2 = '' } = params;
  const navigation = useAppNavigation();
  const leavePage = useLeavePage();
  const [isOpen, setIsOpen] = useState(true);
  /** Opens the service once the sheet is gone, because an iPhone would close both together. */
  const openService = useRef(() => {});
  const [loads] = useState(createRunTracker);
  const card = useMemo(() => titleOfCard(clickedData ?? {}), [clickedData]);
  const [{ state, title = card }, setLoad] = useState<LoadState>({ state: 'waiting' });
  useRegisterPageTitles(title);

  async function load(): Promise<boolean> {
    const isNewest = loads.begin();
    const key = seoKey || `${seoUrl1}/${seoUrl2}`;
    const kind = quickViewKind(params);
    const request =
      kind === 'show' ? corvidApi.getShowDetailsBySeoURL(key) : corvidApi.getMovieDetailsBySeoURL(key);
    void fetchSimilarTitles(kind, key, isNewest);
    const { data: answer } = await request;
    if (!isNewest()) return true;
    if (!answer?.data) {
      store.dispatch(movieDataFailure([]));
      setLoad({ state: 'failed' });
      return false;
    }
    const { movies, shows }: { movies?: TitleRecord[]; shows?: TitleRecord[] } = answer.data;
    const [loaded] = markTitleFlags((movies ?? shows ?? []).slice(0, 1));
    // If the server doesn't know the title, the card's data stays.
    setLoad({ state: 'ready', title: loaded });
    if (!loaded) return true;
    // The pages of the title's photos and trailers read it from there.
    store.dispatch(movieDataSuccess({ data: loaded, isMovie: false }));
    reportQuickView(loaded, params);
    return true;
  }

  useEffect(() => {
    smartlook.navigation('IntermediateScreen', 'enter');
    store.dispatch(movieData());
    return loads.end;
  }, [loads]);
  const { tryAgain } = useLoad(load);

  const close = () => setIsOpen(false);
  return {
    params,
    title,
    state,
    isOpen,
    close,
    leavePage: () => {
      leavePage();
      openService.current();
    },
    retry: () => {
      // Show the card's data again.
      setLoad({ state: 'waiting' });
      tryAgain();
    },
    like: () => {
      if (isWaitingForServer(title)) return;
      reportLike(title);
      void toggleLike(title);
    },
    /** Opens the service of the showing, or the title's own page. */
    watch: (showing?: WhereToWatchEntry) => {
      close();
      reportWatch(title, params);
      const isOnPage = showing && isFreeVideo(showing) && findOnPageVideo(title);
      const link = showing && !isOnPage && showingLink(showing);
      if (link) {
        openService.current = () => void openInAppBrowser(link);
        return;
      }
      navigation.push('MovieDetail', {
        ...titleDetailParams(title, 'intermediate'),
        sourceWidget: params.sourceWidget,
        keywordSearched: '',
        showOnlyMovieButton: params.showOnlyMovieButton,
        isPlayPressed: !!isOnPage,
      });
    },
  };
}
