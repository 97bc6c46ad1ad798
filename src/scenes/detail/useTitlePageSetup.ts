import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useIsFocused, useRoute } from '@react-navigation/native';
import { useAutoplay } from '@/components/player/useAutoplay';
import { actionDispatch } from '@/context-store/contextStore';
import { onAppStateChange } from '@/platform/appState';
import { onBackKey } from '@/platform/backKey';
import * as smartlook from '@/platform/measuring/smartlook';
import { storage } from '@/platform/storage';
import { movieData } from '@/store/actions/titles';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams, type AppNavigation } from '@/utils/appNavigation';
import { MINUTE } from '@/utils/dates';
import { seoKeyOf, titleFromParams } from './titleFromParams';
import { loadOtherTitle, loadTitleDetail, keepTitleInStore } from './loadTitleDetail';
import { updateOfferWithPlans } from './play/preparePlayback';
import { refreshResumePointOnReturn } from './play/watchProgress';
import { createTitlePage, type TitlePage } from './titlePage';

/** Sets up the page: loads its title, keeps it in sync with the stores, and handles the back key. */
export function useTitlePageSetup(): TitlePage {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const params = usePageParams<'MovieDetail'>();
  const latest = useRef(params);
  const [page] = useState(() => createTitlePage({ routeName, navigation, params: () => latest.current }));
  useEffect(() => {
    latest.current = params;
  }, [params]);

  useLoadTitle(page, seoKeyOf(params));
  useTitleInStore(page);
  useResumePointFromOtherDevices(page);
  const mayAutoplay = useAutoplay('Trailers') || !!params.isPlayPressed;
  useEffect(() => {
    if (mayAutoplay) page.dispatch({ type: 'trailersAllowed', areAllowed: true });
  }, [page, mayAutoplay]);
  useEffect(() => smartlook.navigation('MovieDetail', 'enter'), []);
  useBackKeyWhileLoading(navigation);
  return page;
}

/** Handles the back key until the page has a header. The header's own handler is added later, and so runs first. */
function useBackKeyWhileLoading(navigation: AppNavigation): void {
  useLayoutEffect(
    () =>
      onBackKey(() => {
        if (!navigation.isFocused()) return false;
        actionDispatch('STORE_PREMIUM_USER_DATA_SUCCESS', []);
        navigation.goBack();
        return true;
      }),
    [navigation],
  );
}

/** Loads the title when the page opens, and again when the page is reused for another title. */
function useLoadTitle(page: TitlePage, key: string): void {
  const isFocused = useIsFocused();
  const loaded = useRef<string>(undefined);
  useEffect(() => {
    if (!isFocused || loaded.current === key) return;
    const isOtherTitle = loaded.current !== undefined;
    loaded.current = key;
    // Search keeps its text when the user returns to it from a title.
    void storage.set('clearInput', 'false');
    actionDispatch('SET_CLEAR_INPUT', false);
    if (isOtherTitle) loadOtherTitle(page, titleFromParams(page.params()), key);
    else {
      store.dispatch(movieData());
      void loadTitleDetail(page, key);
    }
  }, [page, key, isFocused]);

  useEffect(() => {
    if (!isFocused) return;
    const unfollow = updateOfferWithPlans(page);
    return () => {
      unfollow();
      // A film that arrives now would rotate the phone on another page.
      page.dispatch({ type: 'waitEnded' });
    };
  }, [page, isFocused]);

  useEffect(
    () => () => {
      page.loads.end();
      page.playbacks.end();
    },
    [page],
  );
}

/** In a shorter time, users can't have got to another episode on another device. */
const MIN_TIME_AWAY = 10 * MINUTE;

/** Phones may keep the page for days, while the user watches its title elsewhere. */
function useResumePointFromOtherDevices(page: TitlePage): void {
  useEffect(() => {
    let leftAt = Infinity;
    return onAppStateChange((app) => {
      if (app === 'background') leftAt = Date.now();
      if (app !== 'active') return;
      if (Date.now() - leftAt > MIN_TIME_AWAY) void refreshResumePointOnReturn(page);
      leftAt = Infinity;
    });
  }, [page]);
}

function useTitleInStore(page: TitlePage): void {
  const isFocused = useIsFocused();
  useEffect(() => (isFocused ? keepTitleInStore(page) : undefined), [page, isFocused]);
}
