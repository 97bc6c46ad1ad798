import { authStorage } from '@/api/authStorage';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import * as moEngage from '@/platform/measuring/moEngage';
import {
  clearSubscriptionListData,
  clearUserData,
  setPremiumUser,
  setSyncSubscriptionScreen,
  setUserInfo,
  setUserProfileId,
  setuserHasPurchasedSubscription,
} from '@/store/actions/user';
import { writeWaiting } from '@/store/keepOnDevice';
import { store } from '@/store/store';
import { isSignedIn } from './currentUser';
import { takeTitlesBack } from './titles/guestTitles';

/** Makes the person a guest on this phone. Answers with the token of their session, which the servers still know. */
export async function forgetUser(): Promise<string> {
  const hadAccount = isSignedIn();
  const token = await authStorage.getAuthToken();
  // The next requests are a guest's, and the first of them follow at once.
  await authStorage.removeAuthData().catch(() => {});
  store.dispatch(setUserProfileId({ userProfileID: '' }));
  store.dispatch(setuserHasPurchasedSubscription({ userHasPurchasedSubscription: false }));
  store.dispatch(setPremiumUser({ isPremiumUser: false }));
  store.dispatch(setUserInfo({ userInfoStore: '' }));
  actionDispatch('STORE_USER_INFORMATION', '');
  actionDispatch('STORE_PREMIUM_USER_DATA_SUCCESS', []);
  // What somebody without an account has gathered is nowhere but here.
  if (hadAccount) {
    store.dispatch(clearUserData());
    dispatchBoth('FORGET_OWN_TITLES');
  }
  store.dispatch(clearSubscriptionListData());
  dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
  store.dispatch(setSyncSubscriptionScreen(true));
  dispatchBoth('SAVE_MY_SUBSCRIPTION_PLANS', []);
  actionDispatch('UPDATE_IS_USER_SUBSCRIBED', { showHeaderTag: true, isUserSubscribed: false });
  actionDispatch('SHOWHIDEHOMESCREENCTA', false);
  moEngage.logout();
  if (hadAccount) await takeTitlesBack();
  writeWaiting();
  return token;
}
