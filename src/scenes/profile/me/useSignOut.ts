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

const FAILED = 'Errored while logout';

/** Signs the user out of the app, the sign-on service and the service that they signed in with. */
export function useSignOut() {
  const { navigate, whenInFront } = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();
  const signOutOutside = useSocialSignOut();
  const [isSigningOut, setIsSigningOut] = useState(false);
  const ask = useConfirmation();

  const logoutFromSignOn = useCallback(
    async (token: string) => {
      ssoActionDispatch('INITIATE_SSO_LOGOUT');
      const { data: answer } = await ssoApi.logout(token);
      setIsSigningOut(false);
      if (answer?.data.success) {
        ssoActionDispatch('ON_SUCCESS_SSO_LOGOUT');
        return navigate('MainStack', { screen: 'Premium' });
      }
      ssoActionDispatch('ON_FAILURE_SSO_LOGOUT');
      actionDispatch('ON_FAILURE_LOGOUT');
      whenInFront(() => showErrorMessage(answer?.data.message?.text || FAILED));
    },
    [navigate, whenInFront, ssoActionDispatch],
  );

  const signOutUser = useCallback(async () => {
    // Block the page, because the response leads to the tabs and would interrupt whatever the user did next.
    setIsSigningOut(true);
    const { isUserDummy: isGuestAccount } = contextStore.getState().userInfo;
    const { loginType } = getUserData(store.getState());
    const token = await forgetUser();
    analyticsTracker.track('sso_logout');
    if (isGuestAccount) {
      setIsSigningOut(false);
      return navigate('HomeScreen');
    }
    signOutOutside(loginType, navigate);
    await logoutFromSignOn(token);
  }, [navigate, signOutOutside, logoutFromSignOn]);

  const confirmLogout = () =>
    ask(
      { message: 'Are you sure you want to logout?', cancelLabel: 'Cancel', confirmLabel: 'OK' },
      signOutUser,
    );

  return { isSigningOut, signOutUser, confirmLogout };
}
