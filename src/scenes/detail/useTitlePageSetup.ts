import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useIsFocused, useRoute } from '@react-navigation/native';
import { useCanAutoplay } from '@/components/player/useCanAutoplay';
import { actionDispatch } from '@/context-store/contextStore';
import { onAppStateChange } from '@/platform/appState';
import { onBackKey } from '@/platform/backKey';
import * as smartlook from '@/platform/analytics/smartlook';
import { storage } from '@/platform/storage';
import { movieData } from '@/store/actions/titles';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams, type AppNavigation } from '@/utils/appNavigation';
import { MINUTE } from '@/utils/dates';
import { getSeoKey, getInitialTitle } from './titleParams';
import { switchToTitle, loadTitleDetail, syncTitleToStore } from './loadTitleDetail';
import { keepPlayOfferUpToDate } from './play/preparePlayback';
import { refreshResumePointOnReturn } from './play/watchProgress';
import { createTitlePage, type TitlePage } from './titlePage';

export function useTitlePageSetup(): TitlePage {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const params = usePageParams<'MovieDetail'>();
  const latestParams = useRef(params);
  const [page] = useState(() =>
    createTitlePage({ routeName, navigation, params: () => latestParams.current }),
  );
  useEffect(() => {
    latestParams.current = params;
  }, [params]);

  useLoadTitleAndPlayOffer(page, getSeoKey(params));
  useSyncTitleToStore(page);
  useRefreshResumePointOnReturn(page);
  const canAutoplay = useCanAutoplay('Trailers') || !!params.isPlayPressed;
  useEffect(() => {
    if (canAutoplay) page.dispatch({ type: 'trailerAutoPlayChanged', isAllowed: true });
  }, [page, canAutoplay]);
  useEffect(() => smartlook.trackNavigation('MovieDetail', 'enter'), []);
  useBackKeyWhileLoading(navigation);
  return page;
}

/** Handles the back key until the page has a header. The header's own handler is added later, and so runs first. */
function useBackKeyWhileLoading(navigation: AppNavigation): void {
  useLayoutEffect(
    () =>
      onBackKey(() => {
        if (!navigation.isFocused()) return false;
        // No page reads `premiumUserPlans` yet, but future pages may.
        actionDispatch('STORE_PREMIUM_USER_DATA_SUCCESS', []);
        navigation.goBack();
        return true;
      }),
    [navigation],
  );
}

/**
 * Loads the title when the page opens, and again when the page is reused for another title. While the page is in front,
 * also updates the Play button when the user's plans change.
 */
function useLoadTitleAndPlayOffer(page: TitlePage, key: string): void {
  const isFocused = useIsFocused();
  const loadedKey = useRef<string>(undefined);
  useEffect(() => {
    if (!isFocused || loadedKey.current === key) return;
    const isPageReused = loadedKey.current !== undefined;
    loadedKey.current = key;
    // No page reads this yet. It's meant to tell search pages to keep their text when the user returns from a title.
    void storage.set('clearInput', 'false');
    actionDispatch('SET_CLEAR_INPUT', false);
    if (isPageReused) switchToTitle(page, getInitialTitle(page.params()), key);
    else {
      store.dispatch(movieData());
      void loadTitleDetail(page, key);
    }
  }, [page, key, isFocused]);

  useEffect(() => {
    if (!isFocused) return;
    const unsubscribe = keepPlayOfferUpToDate(page);
    return () => {
      unsubscribe();
      // Cancel playback, or a stream that arrives now would rotate the screen on another page.
      page.dispatch({ type: 'playRequestEnded' });
    };
  }, [page, isFocused]);

  useEffect(
    () => () => {
      page.loadTracker.cancel();
      page.playbackTracker.cancel();
    },
    [page],
  );
}

/** If the user was away for less than this, they can't have watched much on another device. */
const MIN_TIME_AWAY = 10 * MINUTE;

function useRefreshResumePointOnReturn(page: TitlePage): void {
  useEffect(() => {
    let leftAt = Infinity;
    return onAppStateChange((appState) => {
      if (appState === 'background') leftAt = Date.now();
      if (appState !== 'active') return;
      if (Date.now() - leftAt > MIN_TIME_AWAY) void refreshResumePointOnReturn(page);
      leftAt = Infinity;
    });
  }, [page]);
}

function useSyncTitleToStore(page: TitlePage): void {
  const isFocused = useIsFocused();
  useEffect(() => (isFocused ? syncTitleToStore(page) : undefined), [page, isFocused]);
}
