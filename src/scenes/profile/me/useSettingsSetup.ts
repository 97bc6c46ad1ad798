import { useCallback, useEffect, useEffectEvent } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { isSignedIn } from '@/account/currentUser';
import { setExpiredSignInHandler } from '@/account/loginRequired';
import { refreshPlans } from '@/account/plans/userPlans';
import { loadSupportPages } from '@/account/supportPages';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { store } from '@/store/store';
import { showErrorMessage } from '@/utils/flashMessages';

/** Signs out users whose stored details have been lost. */
function checkSignInOnOpen(signOut: () => void): void {
  const { userInfoStore } = store.getState().userProfileReducer.userInfo;
  if (userInfoStore || !isSignedIn()) return;
  showErrorMessage('Session expired, please login again.');
  signOut();
}

/** Checks the account and loads the support pages and plans, once. */
export function useSettingsSetup(signOut: () => void): void {
  const begin = useEffectEvent(async () => {
    void analyticsTracker.screenView('/settings');
    checkSignInOnOpen(signOut);
    if (await loadSupportPages()) void refreshPlans();
  });
  useEffect(() => void begin(), []);
  // Only while this page is in front. Other pages end expired sign-ins in the default way.
  useFocusEffect(useCallback(() => setExpiredSignInHandler(signOut), [signOut]));
}
