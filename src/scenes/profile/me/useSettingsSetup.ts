import { useCallback, useEffect, useEffectEvent } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { isSignedIn } from '@/account/currentUser';
import { setExpiredSignInHandler } from '@/account/loginRequired';
import { refreshPlans } from '@/account/plans/userPlans';
import { loadSupportPages } from '@/account/supportPages';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { store } from '@/store/store';
import { showErrorMessage } from '@/utils/flashMessages';

function checkSignInOnOpen(signOut: () => void): void {
  const { userInfoStore } = store.getState().userProfileReducer.userInfo;
  if (userInfoStore || !isSignedIn()) return;
  showErrorMessage('Session expired, please login again.');
  signOut();
}

/**
 * When the page opens, signs out users whose details are missing from the store, and loads the URLs of the support
 * pages. Once those have loaded, it also refreshes the user's plans. While the page is in front, `signOut` also handles
 * an expired sign-in.
 */
export function useSettingsSetup(signOut: () => void): void {
  const setUp = useEffectEvent(async () => {
    void analyticsTracker.screenView('/settings');
    checkSignInOnOpen(signOut);
    if (await loadSupportPages()) void refreshPlans();
  });
  useEffect(() => void setUp(), []);
  // Unlike the default handler, `signOut` also ends the session on the sign-on server.
  useFocusEffect(useCallback(() => setExpiredSignInHandler(signOut), [signOut]));
}
