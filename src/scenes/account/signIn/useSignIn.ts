import { useRef } from 'react';
import { askForLostSignIn } from '@/account/brokenSignIn';
import { currentClientId } from '@/account/currentUser';
import { markSignedIn } from '@/account/markSignedIn';
import { refreshPlans } from '@/account/plans/ownPlans';
import { ownPreferences } from '@/account/preferences/ownPreferences';
import { openSession } from '@/account/session';
import { useLogout } from '@/account/useLogout';
import { authStorage, noteAsker } from '@/api/authStorage';
import type { SsoAnswer } from '@/api/signOnClient';
import { storeTexts } from '@/store/storeTexts';
import { useAppNavigation } from '@/utils/appNavigation';
import { showSuccessMessage } from '@/utils/flashMessages';
import { BAD_PASSWORD } from '@/utils/formValidators';
import { askToSignIn, type Credentials } from './askToSignIn';
import { leaveSignIn } from '../kit/leaveSignIn';
import { ownLogin, signedInUser, trackSignIn } from '../kit/signInSteps';
import { agreed, Refusal } from '../kit/refusal';

type SignInPage = {
  /** Where the sign-in began. */
  source: string;
  emptyForm: () => void;
};

/**
 * Returns a function that signs in by password or code, loads the user's preferences and plans, and opens the next
 * page.
 */
export function useSignIn({ source, emptyForm }: SignInPage) {
  const navigation = useAppNavigation();
  const [endSession] = useLogout();

  async function leadOn(): Promise<void> {
    const isOnboarding = source === 'LanguageSelectionScreen';
    const plansAreHere = refreshPlans();
    await ownPreferences();
    if (isOnboarding) {
      emptyForm();
      navigation.whenInFront(() =>
        navigation.navigate('RecommendationsLoadingScreen', {
          userPreferences: true,
          isSkipOnboarding: 'true',
        }),
      );
    }
    await plansAreHere;
    // The page with the progress ring opens the next one itself.
    if (!isOnboarding) leaveSignIn(navigation, () => navigation.navigate('MainStack', { screen: 'Premium' }));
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
      return agreed(await askToSignIn(given, isCode), BAD_PASSWORD);
    await authStorage.setAuthData(known.answer.data.data, known.answer.headers.authorization);
    return known.answer;
  }

  return async (given: Credentials, isCode: boolean): Promise<void> => {
    const method = `${given.isMobile ? 'mobile' : 'email'}+${isCode ? 'otp' : 'password'}`;
    const before = await authStorage.getAuthData();
    const answer = await identify(given, isCode);
    // If this hangs, the user may go back and sign in again.
    const isStillHere = noteAsker();

    const user = signedInUser(answer);
    const hasHeard = await openSession(user);
    if (!isStillHere()) return;
    if (!hasHeard) {
      // The phone has already stored the new token, and would continue as this user. The token before it may come from
      // another failed try, so check it.
      await authStorage.putBack(before.authData?.clientId === currentClientId() ? before : {});
      void askForLostSignIn(endSession);
      if (isCode) proven.current = { ...given, answer };
      throw new Refusal();
    }

    void storeTexts([['isOnboarded', 'true']]);
    trackSignIn(method);
    navigation.whenInFront(() => showSuccessMessage('Signed in successfully.'));
    markSignedIn(ownLogin(user));
    await leadOn();
  };
}
