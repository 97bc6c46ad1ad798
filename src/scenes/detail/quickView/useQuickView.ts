import { useEffect, useMemo, useRef, useState } from 'react';
import { isReactionInFlight, toggleLike } from '@/account/titles/userListChanges';
import { useRegisterPageTitles } from '@/account/titles/usePageTitles';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import * as smartlook from '@/platform/analytics/smartlook';
import { useLoad } from '@/platform/useLoad';
import { movieData, movieDataFailure, movieDataSuccess } from '@/store/actions/titles';
import { store } from '@/store/store';
import { useAppNavigation, useClosePage, usePageParams } from '@/utils/appNavigation';
import { createTaskTracker } from '@/utils/taskTracker';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { isFreeYouTubeOption, getWatchOptionLink, findEmbeddedVideoOption } from '@/utils/title/watchOptions';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { markTitleFlags, copyWithCurrentFlags } from '@/account/titles/markTitleFlags';
import { reportLikeToggle, reportQuickView, reportWatchClick } from './quickViewEvents';
import { loadSimilarTitlesIntoStore } from './similarTitles';
import { getContentTypeFromParams } from '../titleParams';

type QuickViewLoadState = { loadStatus: 'loading' | 'loaded' | 'failed'; title?: TitleRecord };

/** Provides the title that the sheet is about: first the tapped card's data, then the server's. */
export function useQuickView() {
  const params = usePageParams<'IntermediateScreen'>();
  const { clickedData, seoKey, seoUrl1 = '', seoUrl2 = '' } = params;
  const navigation = useAppNavigation();
  const closePage = useClosePage();
  const [isOpen, setIsOpen] = useState(true);
  /** Opens the chosen service once the sheet has closed. Before that, iOS would close it together with the sheet. */
  const openService = useRef(() => {});
  const [loadTracker] = useState(createTaskTracker);
  const cardTitle = useMemo(() => copyWithCurrentFlags(clickedData ?? {}), [clickedData]);
  const [{ loadStatus, title = cardTitle }, setLoadState] = useState<QuickViewLoadState>({
    loadStatus: 'loading',
  });
  useRegisterPageTitles(title);

  async function loadTitle(): Promise<boolean> {
    const isLatest = loadTracker.start();
    const key = seoKey || `${seoUrl1}/${seoUrl2}`;
    const contentType = getContentTypeFromParams(params);
    const request =
      contentType === 'show' ? corvidApi.getShowDetailsBySeoURL(key) : corvidApi.getMovieDetailsBySeoURL(key);
    void loadSimilarTitlesIntoStore(contentType, key, isLatest);
    const { data: response } = await request;
    if (!isLatest()) return true;
    if (!response?.data) {
      store.dispatch(movieDataFailure([]));
      setLoadState({ loadStatus: 'failed' });
      return false;
    }
    const { movies, shows }: { movies?: TitleRecord[]; shows?: TitleRecord[] } = response.data;
    const [loadedTitle] = markTitleFlags((movies ?? shows ?? []).slice(0, 1));
    // If the server doesn't have the title, the card's data stays.
    setLoadState({ loadStatus: 'loaded', title: loadedTitle });
    if (!loadedTitle) return true;
    // Pages about the open title, such as Photos, read it from the store.
    store.dispatch(movieDataSuccess({ data: loadedTitle, isMovie: false }));
    reportQuickView(loadedTitle, params);
    return true;
  }

  useEffect(() => {
    smartlook.trackNavigation('IntermediateScreen', 'enter');
    store.dispatch(movieData());
    return loadTracker.cancel;
  }, [loadTracker]);
  const { tryAgain } = useLoad(loadTitle);

  const close = () => setIsOpen(false);
  return {
    params,
    title,
    loadStatus,
    isOpen,
    close,
    handleClosed: () => {
      closePage();
      openService.current();
    },
    retry: () => {
      // Show the card's data again.
      setLoadState({ loadStatus: 'loading' });
      tryAgain();
    },
    handleLikeClick: () => {
      if (isReactionInFlight(title)) return;
      reportLikeToggle(title);
      void toggleLike(title);
    },
    openServiceOrTitlePage: (watchOption?: WhereToWatchEntry) => {
      close();
      reportWatchClick(title, params);
      const embeddedVideo = watchOption && isFreeYouTubeOption(watchOption) && findEmbeddedVideoOption(title);
      const link = watchOption && !embeddedVideo && getWatchOptionLink(watchOption);
      if (link) {
        openService.current = () => void openInAppBrowser(link);
        return;
      }
      navigation.push('MovieDetail', {
        ...getTitleDetailParams(title, 'intermediate'),
        sourceWidget: params.sourceWidget,
        keywordSearched: '',
        showOnlyMovieButton: params.showOnlyMovieButton,
        isPlayPressed: !!embeddedVideo,
      });
    },
  };
}
