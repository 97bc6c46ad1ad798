import { authStorage } from '@/api/authStorage';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import * as moEngage from '@/platform/analytics/moEngage';
import {
  clearSubscriptionListData,
  clearUserData,
  setFreeTrialModelStatus,
  setPaymentSuccessBanner,
  setUserInfo,
  setUserProfileId,
} from '@/store/actions/user';
import { flushScheduledSaves } from '@/store/scheduleSave';
import { NO_PAYMENT_BANNER } from '@/store/reducers/account';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';
import { loadAdsStatus } from './adsStatus';
import { isSignedIn } from './currentUser';
import { reloadPlanContent, applyPlans } from './plans/userPlans';
import { clearChoices } from './preferences/userPreferences';
import { forgetUnreportedSignIn } from './signInReport';
import { restoreGuestTitles } from './titles/guestTitles';

function clearPlanMessages(): void {
  store.dispatch(setPaymentSuccessBanner(NO_PAYMENT_BANNER));
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  actionDispatch('SET_PLAN_CANCEL_SUCCESS_BANNER', { show: false, description: '' });
}

/**
 * Makes the user a guest on this phone. Every sign-out calls this, so it must clear all user data on the phone, except
 * the preferred languages and streaming services. Payments, and choices that the server may have missed, stay until the
 * user signs in again. Returns the session token, which is still valid on the servers.
 */
export async function forgetUser(): Promise<string> {
  const wasSignedIn = isSignedIn();
  const token = await authStorage.getAuthToken();
  // Do this first, so that the steps below send their requests as a guest.
  await authStorage.removeAuthData().catch(logIfBug);
  store.dispatch(setUserProfileId({ userProfileID: '' }));
  store.dispatch(setUserInfo({ userInfoStore: '' }));
  actionDispatch('STORE_USER_INFORMATION', '');
  actionDispatch('STORE_PREMIUM_USER_DATA_SUCCESS', []);
  // A guest's choices and titles exist only on this phone, so keep them.
  if (wasSignedIn) {
    clearChoices();
    store.dispatch(clearUserData());
    dispatchBoth('CLEAR_USER_TITLES');
  }
  store.dispatch(clearSubscriptionListData());
  forgetUnreportedSignIn();
  moEngage.logout();
  applyPlans([]);
  reloadPlanContent();
  clearPlanMessages();
  void loadAdsStatus();
  if (wasSignedIn) await restoreGuestTitles();
  flushScheduledSaves();
  return token;
}
