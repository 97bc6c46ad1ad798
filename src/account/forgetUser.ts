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

/** What the tabs still have to tell of a plan that was bought or given up. */
function forgetNews(): void {
  store.dispatch(setPaymentSuccessBanner(noPaymentBanner));
  store.dispatch(setFreeTrialModelStatus({ showFreeTrialModel: false }));
  actionDispatch('SET_PLAN_CANCEL_SUCCESS_BANNER', { show: false, description: '' });
}

/**
 * Makes the person a guest on this phone. Every way to sign out comes here, and what the phone keeps of them has to go
 * here, too. Payments, and choices that their server may have missed, stay until they are back. Answers with the token of
 * their session, which the servers still know.
 */
export async function forgetUser(): Promise<string> {
  const hadAccount = isSignedIn();
  const token = await authStorage.getAuthToken();
  // The next requests are a guest's, and the first of them follow at once.
  await authStorage.removeAuthData().catch(noteCaught);
  store.dispatch(setUserProfileId({ userProfileID: '' }));
  store.dispatch(setUserInfo({ userInfoStore: '' }));
  actionDispatch('STORE_USER_INFORMATION', '');
  actionDispatch('STORE_PREMIUM_USER_DATA_SUCCESS', []);
  // What somebody without an account has gathered is nowhere but here.
  if (hadAccount) {
    takeChoicesAway();
    store.dispatch(clearUserData());
    dispatchBoth('FORGET_OWN_TITLES');
  }
  store.dispatch(clearSubscriptionListData());
  forgetSession();
  // What the measuring services hear from here on is about a guest.
  moEngage.logout();
  takeOverPlans([]);
  reloadForPlans();
  forgetNews();
  void bringAdsStatus();
  if (hadAccount) await takeTitlesBack();
  writeWaiting();
  return token;
}
