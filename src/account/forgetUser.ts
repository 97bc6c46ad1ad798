import { authStorage } from '@/api/authStorage';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import * as moEngage from '@/platform/measuring/moEngage';
import {
  clearSubscriptionListData,
  clearUserData,
  setFreeTrialModelStatus,
  setPaymentSuccessBanner,
  setUserInfo,
  setUserProfileId,
} from '@/store/actions/user';
import { writeWaiting } from '@/store/keepOnDevice';
import { noPaymentBanner } from '@/store/reducers/account';
import { store } from '@/store/store';
import { noteCaught } from '@/utils/caught';
import { bringAdsStatus } from './adsStatus';
import { isSignedIn } from './currentUser';
import { reloadForPlans, takeOverPlans } from './plans/ownPlans';
import { takeChoicesAway } from './preferences/ownPreferences';
import { forgetSession } from './session';
import { takeTitlesBack } from './titles/guestTitles';

/** Clears pending messages about plans that were bought or cancelled. */
function forgetNews(): void {
  store.dispatch(setPaymentSuccessBanner(noPaymentBanner));
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  actionDispatch('SET_PLAN_CANCEL_SUCCESS_BANNER', { show: false, description: '' });
}

/**
 * Makes the user a guest on this phone. Every sign-out ends here, so any user data stored on the phone must be cleared
 * here. Payments, and choices that the server may have missed, stay until the user is back. Returns the session token,
 * which is still valid on the servers.
 */
export async function forgetUser(): Promise<string> {
  const hadAccount = isSignedIn();
  const token = await authStorage.getAuthToken();
  // The steps below already send requests, which must be a guest's.
  await authStorage.removeAuthData().catch(noteCaught);
  store.dispatch(setUserProfileId({ userProfileID: '' }));
  store.dispatch(setUserInfo({ userInfoStore: '' }));
  actionDispatch('STORE_USER_INFORMATION', '');
  actionDispatch('STORE_PREMIUM_USER_DATA_SUCCESS', []);
  // A guest's choices and titles exist only on this phone, so keep them.
  if (hadAccount) {
    takeChoicesAway();
    store.dispatch(clearUserData());
    dispatchBoth('FORGET_OWN_TITLES');
  }
  store.dispatch(clearSubscriptionListData());
  forgetSession();
  // Later events are a guest's.
  moEngage.logout();
  takeOverPlans([]);
  reloadForPlans();
  forgetNews();
  void bringAdsStatus();
  if (hadAccount) await takeTitlesBack();
  writeWaiting();
  return token;
}
