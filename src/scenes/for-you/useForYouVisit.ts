import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { useIsSignedIn } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { corvidApi } from '@/api/corvidApi';
import { pillWord } from '@/components/filter/quickFilterEvents';
import { activePill } from '@/components/filter/quickPills';
import { useTabVisit } from '@/components/page/useTabVisit';
import { restartQuickFilterCount } from '@/store/forYouPlace';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import {
  checkIf15MinTime,
  checkIfFirstClickLikeDislike,
  storeAutoRefreshTime,
} from '@/context-store/deviceFlags';
import { preferencesToSave } from '@/context-store/preferencesToSave';
import { useContextStore } from '@/context-store/StoreProvider';
import { onAppStateChange } from '@/platform/appState';
import { deviceInfo } from '@/platform/deviceInfo';
import * as smartlook from '@/platform/measuring/smartlook';
import { whenConnected } from '@/platform/whenConnected';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData, getSync, getUserData } from '@/store/selectors';
import { store } from '@/store/store';

/** After so long in front of the same feed, a new one is offered. */
const UPDATE_AFTER = 900_000;

const markTime = () => storeAutoRefreshTime(new Date().toString());
const isDue = () => getSync(store.getState()).foryouSyncRequired;

/** Keeps the feed up to date: when preferences change, after a quarter of an hour away, and on request. */
export function useForYouVisit(load: (wish?: { clears: boolean }) => unknown) {
  const isFocused = useIsFocused();
  const isSyncRequired = useSelector((state: RootState) => getSync(state).foryouSyncRequired);
  const isLogin = useIsSignedIn();
  const isNonOnboarded = useContextStore((state) => state.onboardUser.isNonOnboarded);
  const [isUpdateDue, setIsUpdateDue] = useState(false);

  useTabVisit({ eventAction: 'ForYou', screenName: '/ForYou', screenClass: '/ForYou' });

  const loadAnew = () => {
    setIsUpdateDue(false);
    void markTime();
    void load({ clears: true });
  };

  const loadWhenOld = useEffectEvent(async () => {
    if (!(await checkIf15MinTime())) return;
    // Until there is a connection, an old feed is better than none.
    whenConnected(() => {
      const hasLanguage = getOnboardingData(store.getState()).languages.selectedLanguages.length > 0;
      // A feed that is on its way is new.
      if (hasLanguage && !isDue() && !contextStore.getState().recommendations.loading) loadAnew();
    });
  });

  useEffect(() => {
    void checkIfFirstClickLikeDislike().then(
      (isFirst) => isFirst && actionDispatch('USER_FIRST_LIKE_DISLIKE_CLICK', true),
    );
    analyticsTracker.trackAppsFlyerEvents('for_you_recommendation_clicked');
    return onAppStateChange((app) => void (app === 'active' ? loadWhenOld() : markTime()));
  }, []);

  useEffect(() => {
    if (!isFocused) return;
    reportFocus();
    void loadWhenOld();
    const timer = setInterval(() => setIsUpdateDue(true), UPDATE_AFTER);
    return () => {
      clearInterval(timer);
      void markTime();
    };
  }, [isFocused]);

  const loadWhenRequired = useEffectEvent(() => {
    if (!isFocused || !isSyncRequired) return;
    // Titles that are there stay until others can be had. Without any, the page has to say what is wrong.
    if (contextStore.getState().recommendations.data.length > 0) return whenConnected(() => void load());
    void load();
  });
  useEffect(() => loadWhenRequired(), [isFocused, isSyncRequired, isLogin, isNonOnboarded]);

  const withdrawUpdate = useCallback(() => setIsUpdateDue(false), []);
  return { isUpdateDue, update: loadAnew, withdrawUpdate };
}

function reportFocus(): void {
  const state = store.getState();
  const { applyFilter, filter } = getOnboardingData(state).refine.forYou;
  const word = applyFilter ? `${pillWord(activePill(filter, !!getUserData(state).userId))}/` : '';
  void analyticsTracker.screenView(`/recommendedforyou/${word}`, '/recommendedforyou');
  smartlook.navigation('ForYou', 'enter');
  void restartQuickFilterCount();
  actionDispatch('UPDATE_DEEPLINK_USER_STATE', false);
  if (contextStore.getState().userOnboarded) void savePreferences();
}

async function savePreferences(): Promise<void> {
  const preferences = await preferencesToSave();
  await corvidApi.captureOnboardUserPreferences({ ...preferences, device_id: deviceInfo.uniqueId() });
}
