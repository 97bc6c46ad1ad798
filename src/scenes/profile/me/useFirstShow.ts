import { useCallback, useEffect, useEffectEvent } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { isSignedIn } from '@/account/currentUser';
import { endExpiredSignInsWith } from '@/account/loginRequired';
import { refreshPlans } from '@/account/plans/ownPlans';
import { loadSupportPages } from '@/account/supportPages';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { store } from '@/store/store';
import { showErrorMessage } from '@/utils/flashMessages';

/** Somebody whose own details have been lost counts as signed out. */
function checkSignInOnOpen(signOut: () => void): void {
  const { userInfoStore } = store.getState().userProfileReducer.userInfo;
  if (userInfoStore || !isSignedIn()) return;
  showErrorMessage('Session expired, please login again.');
  signOut();
}

/** Checks the account and asks for the pages of help, once. */
export function useFirstShow(signOut: () => void): void {
  const begin = useEffectEvent(async () => {
    void analyticsTracker.screenView('/settings');
    checkSignInOnOpen(signOut);
    if (await loadSupportPages()) void refreshPlans();
  });
  useEffect(() => void begin(), []);
  // A page that has been opened since is left in the app's own way.
  useFocusEffect(useCallback(() => endExpiredSignInsWith(signOut), [signOut]));
}
