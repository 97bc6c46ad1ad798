import { useEffect, useEffectEvent } from 'react';
import { isSignedIn } from '@/account/currentUser';
import { showIfSignInExpired } from '@/account/loginRequired';
import { isLive } from '@/account/plans/isLive';
import { getUserPlans } from '@/account/plans/subscriptionService';
import { loadSupportPages } from '@/account/supportPages';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { currentPlanExpired } from '@/store/actions/titles';
import { store } from '@/store/store';
import { showErrorMessage } from '@/utils/flashMessages';

/** Somebody whose own details have been lost counts as signed out. */
function checkSignInOnOpen(signOut: () => void): void {
  const { userInfoStore } = store.getState().userProfileReducer.userInfo;
  if (userInfoStore || !isSignedIn()) return;
  showErrorMessage('Session expired, please login again.');
  signOut();
}

async function checkPlan(signOut: () => void): Promise<void> {
  try {
    const [plan] = (await getUserPlans()).data.plans ?? [];
    if (plan) store.dispatch(currentPlanExpired(!isLive(plan)));
  } catch (error) {
    await showIfSignInExpired(error, signOut);
  }
}

/** Checks the account and asks for the pages of help, once. */
export function useFirstShow(signOut: () => void): void {
  const begin = useEffectEvent(async () => {
    void analyticsTracker.screenView('/settings', '/settings');
    checkSignInOnOpen(signOut);
    if (await loadSupportPages()) void checkPlan(signOut);
  });
  useEffect(() => void begin(), []);
}
