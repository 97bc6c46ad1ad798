import { useCallback, useState } from 'react';
import { forgetUser } from '@/account/forgetUser';
import { useKXSSO } from '@/account/KXSSOContext';
import { useSocialSignOut } from '@/account/useLogout';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { ssoApi } from '@/api/signOnClient';
import { useConfirmation } from '@/components/ui/popup/useConfirmation';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { showErrorMessage } from '@/utils/flashMessages';

const DEFAULT_ERROR_MESSAGE = 'Errored while logout';

/**
 * Returns `signOutUser`, which signs the user out of the app, the sign-on server, and Google, Facebook or Apple. With a
 * guest account, they are only signed out of the app. `confirmLogout` asks the user first.
 */
export function useSignOut() {
  const { navigate, whenVisible } = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();
  const signOutOfSocialAccount = useSocialSignOut();
  const [isSigningOut, setIsSigningOut] = useState(false);
  const confirm = useConfirmation();

  const logoutFromSignOn = useCallback(
    async (token: string) => {
      ssoActionDispatch('INITIATE_SSO_LOGOUT');
      const { data: response } = await ssoApi.logout(token);
      setIsSigningOut(false);
      if (response?.data.success) {
        ssoActionDispatch('ON_SUCCESS_SSO_LOGOUT');
        return navigate('MainStack', { screen: 'Premium' });
      }
      ssoActionDispatch('ON_FAILURE_SSO_LOGOUT');
      actionDispatch('ON_FAILURE_LOGOUT');
      whenVisible(() => showErrorMessage(response?.data.message?.text || DEFAULT_ERROR_MESSAGE));
    },
    [navigate, whenVisible, ssoActionDispatch],
  );

  const signOutUser = useCallback(async () => {
    // Block the page until the response arrives, because a successful sign-out opens another page.
    setIsSigningOut(true);
    const { isUserDummy: isGuestAccount } = contextStore.getState().userInfo;
    const { loginType } = getUserData(store.getState());
    const token = await forgetUser();
    analyticsTracker.track('sso_logout');
    if (isGuestAccount) {
      setIsSigningOut(false);
      return navigate('HomeScreen');
    }
    signOutOfSocialAccount(loginType, navigate);
    await logoutFromSignOn(token);
  }, [navigate, signOutOfSocialAccount, logoutFromSignOn]);

  const confirmLogout = () =>
    confirm(
      { message: 'Are you sure you want to logout?', cancelLabel: 'Cancel', confirmLabel: 'OK' },
      signOutUser,
    );

  return { isSigningOut, signOutUser, confirmLogout };
}
