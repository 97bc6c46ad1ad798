import { useCallback } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { LOGIN_TYPE } from '@/constants/loginTypes';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { appleSignIn } from '@/platform/appleSignIn';
import { facebookLogin } from '@/platform/facebookLogin';
import { googleSignIn } from '@/platform/googleSignIn';
import * as moEngage from '@/platform/moEngage';
import {
  clearSubscriptionListData,
  clearUserData,
  setLogoutSuccessData,
  setPremiumUser,
  setSyncSubscriptionScreen,
  setUserInfo,
  setUserProfileId,
  setuserHasPurchasedSubscription,
} from '@/store/actions/user';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { useKXSSO } from './KXSSOContext';

/** Ends the session at the service the user came from, and answers whether it is over there. */
const OUTSIDE_SIGN_OUT: Record<string, (() => Promise<boolean>) | undefined> = {
  [LOGIN_TYPE.FACEBOOK]: async () => {
    facebookLogin.signOut();
    return true;
  },
  [LOGIN_TYPE.GOOGLE]: () => googleSignIn.signOut(),
  [LOGIN_TYPE.APPLE]: async () => {
    await appleSignIn.signOut();
    return true;
  },
};

function forgetUser() {
  store.dispatch(setUserProfileId({ userProfileID: '' }));
  store.dispatch(setuserHasPurchasedSubscription({ userHasPurchasedSubscription: false }));
  store.dispatch(setPremiumUser({ isPremiumUser: false }));
  store.dispatch(setUserInfo({ userInfoStore: '' }));
  actionDispatch('STORE_USER_INFORMATION', '');
  actionDispatch('STORE_PREMIUM_USER_DATA_SUCCESS', []);
  store.dispatch(clearUserData());
  store.dispatch(clearSubscriptionListData());
  dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
  store.dispatch(setSyncSubscriptionScreen(true));
  dispatchBoth('SAVE_MY_SUBSCRIPTION_PLANS', []);
  actionDispatch('SHOWHIDEHOMESCREENCTA', false);
  moEngage.logout();
}

/** Gives `endSession`, which signs the user out on this phone. The servers are not told. */
export function useLogout(): [endSession: () => Promise<void>] {
  const navigation = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();

  const endSession = useCallback(async () => {
    const outsideSignOut = OUTSIDE_SIGN_OUT[getUserData(store.getState()).loginType];
    // The next requests are a guest's, and the first of them follow at once.
    await authStorage.removeAuthData().catch(() => {});
    forgetUser();

    const leave = async (signOut: () => Promise<boolean>) => {
      ssoActionDispatch('INITIATE_SSO_LOGOUT');
      const isOver = await signOut();
      // The user is forgotten here in any case, so a refusal must not hold them behind the loader.
      ssoActionDispatch(isOver ? 'ON_SUCCESS_SSO_LOGOUT' : 'ON_FAILURE_SSO_LOGOUT');
      store.dispatch(setLogoutSuccessData());
      navigation.navigate('Settings');
    };
    if (outsideSignOut) void leave(outsideSignOut);
    else navigation.navigate('HomeScreen');

    analyticsTracker.track('sso_logout');
  }, [navigation, ssoActionDispatch]);

  return [endSession];
}
