import { useCallback } from 'react';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { LOGIN_TYPE } from '@/constants/loginTypes';
import { facebookLogin } from '@/platform/signIn/facebookLogin';
import { googleSignIn } from '@/platform/signIn/googleSignIn';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { forgetUser } from './forgetUser';
import { useKXSSO } from './KXSSOContext';

/** Ends the session at the service the user came from, and answers whether it is over there. */
const OUTSIDE_SIGN_OUT: Record<string, (() => Promise<boolean>) | undefined> = {
  [LOGIN_TYPE.FACEBOOK]: async () => {
    facebookLogin.signOut();
    return true;
  },
  [LOGIN_TYPE.GOOGLE]: () => googleSignIn.signOut(),
  // Apple knows no end of a session: asked for one, it would show the sheet for signing in.
  [LOGIN_TYPE.APPLE]: async () => true,
};

/** Shows the page on which a session ends. */
type LeadTo = (page: 'HomeScreen' | 'Settings') => void;

/** Gives the step that also signs out at Google, Facebook or Apple. It answers false for any other kind of sign-in. */
export function useOutsideSignOut(): (loginType: string, leadTo: LeadTo) => boolean {
  const { ssoActionDispatch } = useKXSSO();
  return useCallback(
    (loginType, leadTo) => {
      const signOut = OUTSIDE_SIGN_OUT[loginType];
      if (!signOut) return false;
      ssoActionDispatch('INITIATE_SSO_LOGOUT');
      void signOut().then((isOver) => {
        // The user is forgotten here in any case, so a refusal must not hold them behind the loader.
        ssoActionDispatch(isOver ? 'ON_SUCCESS_SSO_LOGOUT' : 'ON_FAILURE_SSO_LOGOUT');
        leadTo('Settings');
      });
      return true;
    },
    [ssoActionDispatch],
  );
}

/**
 * Gives `endSession`, which signs the user out on this phone and leads them away from any page, if nothing else is said.
 * The app's own servers are not told.
 */
export function useLogout(): [endSession: (leadTo?: LeadTo) => Promise<void>] {
  const { leadAway } = useAppNavigation();
  const signOutOutside = useOutsideSignOut();

  const endSession = useCallback(
    async (leadTo: LeadTo = leadAway) => {
      const { loginType } = getUserData(store.getState());
      await forgetUser();
      if (!signOutOutside(loginType, leadTo)) leadTo('HomeScreen');
      analyticsTracker.track('sso_logout');
    },
    [leadAway, signOutOutside],
  );

  return [endSession];
}
