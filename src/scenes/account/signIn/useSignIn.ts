import { useRef } from 'react';
import { showLoginRequiredIfTokenLost } from '@/account/brokenSignIn';
import { getCurrentClientId } from '@/account/currentUser';
import { completeSignIn } from '@/account/completeSignIn';
import { refreshPlans } from '@/account/plans/userPlans';
import { loadPreferences } from '@/account/preferences/userPreferences';
import { reportSignIn } from '@/account/signInReport';
import { useLogout } from '@/account/useLogout';
import { authStorage, createSameUserCheck } from '@/api/authStorage';
import type { SsoHttpResponse } from '@/api/signOnClient';
import { saveOnDevice } from '@/store/saveOnDevice';
import { useAppNavigation } from '@/utils/appNavigation';
import { showSuccessMessage } from '@/utils/flashMessages';
import { INVALID_PASSWORD_MESSAGE } from '@/utils/formValidators';
import { sendCredentials, type Credentials } from './sendCredentials';
import { continueAfterSignIn } from '../shared/continueAfterSignIn';
import { createLoginRecord, getUserFromResponse, reportSignInToAnalytics } from '../shared/signInSteps';
import { requireSuccess, AccountError } from '../shared/accountError';

type SignInOptions = {
  /** The page where the sign-in began. */
  source: string;
  clearForm: () => void;
};

/**
 * Returns a function that signs in with a password or a one-time code, loads the user's preferences and plans, and
 * opens the next page.
 */
export function useSignIn({ source, clearForm }: SignInOptions) {
  const navigation = useAppNavigation();
  const [endSession] = useLogout();

  async function loadUserDataAndContinue(): Promise<void> {
    const isOnboarding = source === 'LanguageSelectionScreen';
    const plansRequest = refreshPlans();
    await loadPreferences();
    if (isOnboarding) {
      clearForm();
      navigation.whenVisible(() =>
        navigation.navigate('RecommendationsLoadingScreen', {
          userPreferences: true,
          isSkipOnboarding: 'true',
        }),
      );
    }
    await plansRequest;
    // `RecommendationsLoadingScreen` opens the next page itself.
    if (!isOnboarding)
      continueAfterSignIn(navigation, () => navigation.navigate('MainStack', { screen: 'Premium' }));
  }

  /**
   * Set if the sign-on server accepted the code, but the sign-in couldn't be reported to the content server. A code
   * works only once, so the next attempt uses the same response.
   */
  const acceptedSignIn = useRef<Credentials & { response: SsoHttpResponse }>(undefined);
  async function authenticate(credentials: Credentials): Promise<SsoHttpResponse> {
    const accepted = acceptedSignIn.current;
    acceptedSignIn.current = undefined;
    if (accepted?.identifier !== credentials.identifier || accepted.secret !== credentials.secret)
      return requireSuccess(await sendCredentials(credentials), INVALID_PASSWORD_MESSAGE);
    await authStorage.setAuthData(accepted.response.data.data, accepted.response.headers.authorization);
    return accepted.response;
  }

  return async (credentials: Credentials): Promise<void> => {
    const { isMobile, usesOtp } = credentials;
    const method = `${isMobile ? 'mobile' : 'email'}+${usesOtp ? 'otp' : 'password'}`;
    const previousAuth = await authStorage.getAuthData();
    const response = await authenticate(credentials);
    // Reporting the sign-in may take a while. Meanwhile, the user may go back and sign in again.
    const isSameUser = createSameUserCheck();

    const user = getUserFromResponse(response);
    const wasSignInReported = await reportSignIn(user);
    if (!isSameUser()) return;
    if (!wasSignInReported) {
      // The new token is already saved. Restore the previous one, unless it comes from another failed attempt.
      await authStorage.restore(previousAuth.authData?.clientId === getCurrentClientId() ? previousAuth : {});
      void showLoginRequiredIfTokenLost(endSession);
      if (usesOtp) acceptedSignIn.current = { ...credentials, response };
      throw new AccountError();
    }

    void saveOnDevice([['isOnboarded', 'true']]);
    reportSignInToAnalytics(method);
    navigation.whenVisible(() => showSuccessMessage('Signed in successfully.'));
    completeSignIn(createLoginRecord(user));
    await loadUserDataAndContinue();
  };
}
