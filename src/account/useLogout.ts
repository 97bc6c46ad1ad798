import { useCallback } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { LOGIN_TYPE } from '@/constants/loginTypes';
import { facebookSignIn } from '@/platform/signIn/facebookSignIn';
import { googleSignIn } from '@/platform/signIn/googleSignIn';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { forgetUser } from './forgetUser';
import { useKXSSO } from './KXSSOContext';

/** Each function signs the user out of their social account, and returns whether that worked. */
const SOCIAL_SIGN_OUT: Record<string, (() => Promise<boolean>) | undefined> = {
  [LOGIN_TYPE.FACEBOOK]: async () => {
    facebookSignIn.signOut();
    return true;
  },
  [LOGIN_TYPE.GOOGLE]: () => googleSignIn.signOut(),
  // Apple has no sign-out. Requesting one would show the sign-in sheet.
  [LOGIN_TYPE.APPLE]: async () => true,
};

/** Opens the page that follows the sign-out. */
type OpenPage = (page: 'HomeScreen' | 'Settings') => void;

/**
 * Returns a function that signs out of Google, Facebook or Apple, and then opens Settings. For any other kind of
 * sign-in, it does nothing and returns false.
 */
export function useSocialSignOut(): (loginType: string, openPage: OpenPage) => boolean {
  const { ssoActionDispatch } = useKXSSO();
  return useCallback(
    (loginType, openPage) => {
      const signOut = SOCIAL_SIGN_OUT[loginType];
      if (!signOut) return false;
      ssoActionDispatch('INITIATE_SSO_LOGOUT');
      void signOut().then((hasSucceeded) => {
        // The user is signed out on this phone either way, so the loader must also disappear after a failure.
        ssoActionDispatch(hasSucceeded ? 'ON_SUCCESS_SSO_LOGOUT' : 'ON_FAILURE_SSO_LOGOUT');
        openPage('Settings');
      });
      return true;
    },
    [ssoActionDispatch],
  );
}

/**
 * Returns `endSession`, which signs the user out on this phone and then opens another page. It doesn't tell the app's
 * own servers.
 */
export function useLogout(): [endSession: (openPage?: OpenPage) => Promise<void>] {
  const { navigateFromAnywhere } = useAppNavigation();
  const signOutOfSocialAccount = useSocialSignOut();

  const endSession = useCallback(
    async (openPage: OpenPage = navigateFromAnywhere) => {
      const { loginType } = getUserData(store.getState());
      await forgetUser();
      if (!signOutOfSocialAccount(loginType, openPage)) openPage('HomeScreen');
      analyticsTracker.track('sso_logout');
    },
    [navigateFromAnywhere, signOutOfSocialAccount],
  );

  return [endSession];
}
