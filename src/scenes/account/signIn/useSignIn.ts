import { useRef } from 'react';
import { showLoginRequiredIfTokenLost } from '@/account/brokenSignIn';
import { currentClientId } from '@/account/currentUser';
import { markSignedIn } from '@/account/markSignedIn';
import { refreshPlans } from '@/account/plans/userPlans';
import { loadPreferences } from '@/account/preferences/userPreferences';
import { openSession } from '@/account/session';
import { useLogout } from '@/account/useLogout';
import { authStorage, createSameUserCheck } from '@/api/authStorage';
import type { SsoAnswer } from '@/api/signOnClient';
import { saveOnDevice } from '@/store/saveOnDevice';
import { useAppNavigation } from '@/utils/appNavigation';
import { showSuccessMessage } from '@/utils/flashMessages';
import { BAD_PASSWORD } from '@/utils/formValidators';
import { requestSignIn, type Credentials } from './requestSignIn';
import { continueAfterSignIn } from '../kit/continueAfterSignIn';
import { createLoginRecord, getSignedInUser, trackSignIn } from '../kit/signInSteps';
import { requireSuccess, SignInError } from '../kit/signInError';

type SignInPage = {
  /** Where the sign-in began. */
  source: string;
  clearForm: () => void;
};

/**
 * Returns a function that signs in by password or code, loads the user's preferences and plans, and opens the next
 * page.
 */
export function useSignIn({ source, clearForm }: SignInPage) {
  const navigation = useAppNavigation();
  const [endSession] = useLogout();

  async function leadOn(): Promise<void> {
    const isOnboarding = source === 'LanguageSelectionScreen';
    const plansAreHere = refreshPlans();
    await loadPreferences();
    if (isOnboarding) {
      clearForm();
      navigation.whenInFront(() =>
        navigation.navigate('RecommendationsLoadingScreen', {
          userPreferences: true,
          isSkipOnboarding: 'true',
        }),
      );
    }
    await plansAreHere;
    // The page with the progress ring opens the next one itself.
    if (!isOnboarding)
      continueAfterSignIn(navigation, () => navigation.navigate('MainStack', { screen: 'Premium' }));
  }

  /**
   * Set if a sign-in failed after its code was accepted. The code is used up, so the next try continues with the same
   * answer.
   */
  const proven = useRef<Credentials & { answer: SsoAnswer }>(undefined);
  async function identify(given: Credentials, isCode: boolean): Promise<SsoAnswer> {
    const known = proven.current;
    proven.current = undefined;
    if (known?.identifier !== given.identifier || known.secret !== given.secret)
      return requireSuccess(await requestSignIn(given, isCode), BAD_PASSWORD);
    await authStorage.setAuthData(known.answer.data.data, known.answer.headers.authorization);
    return known.answer;
  }

  return async (given: Credentials, isCode: boolean): Promise<void> => {
    const method = `${given.isMobile ? 'mobile' : 'email'}+${isCode ? 'otp' : 'password'}`;
    const before = await authStorage.getAuthData();
    const answer = await identify(given, isCode);
    // If this hangs, the user may go back and sign in again.
    const isStillHere = createSameUserCheck();

    const user = getSignedInUser(answer);
    const hasHeard = await openSession(user);
    if (!isStillHere()) return;
    if (!hasHeard) {
      // The phone has already stored the new token, and would continue as this user. The token before it may come from
      // another failed try, so check it.
      await authStorage.putBack(before.authData?.clientId === currentClientId() ? before : {});
      void showLoginRequiredIfTokenLost(endSession);
      if (isCode) proven.current = { ...given, answer };
      throw new SignInError();
    }

    void saveOnDevice([['isOnboarded', 'true']]);
    trackSignIn(method);
    navigation.whenInFront(() => showSuccessMessage('Signed in successfully.'));
    markSignedIn(createLoginRecord(user));
    await leadOn();
  };
}
