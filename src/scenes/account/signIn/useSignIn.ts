import { useRef } from 'react';
import { askForLostSignIn } from '@/account/brokenSignIn';
import { currentClientId, signedInUserId } from '@/account/currentUser';
import { showIfSignInExpired } from '@/account/loginRequired';
import { getUserPlans } from '@/account/plans/subscriptionService';
import { useLogout } from '@/account/useLogout';
import { authStorage, noteAsker } from '@/api/authStorage';
import type { SsoAnswer } from '@/api/signOnClient';
import { deviceInfo } from '@/platform/deviceInfo';
import {
  setPremiumUser,
  setSyncSubscriptionScreen,
  setuserHasPurchasedSubscription,
} from '@/store/actions/user';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { useAppNavigation } from '@/utils/appNavigation';
import { showSuccessMessage } from '@/utils/flashMessages';
import { askToSignIn, type Credentials } from './askToSignIn';
import { ssoNumber } from '../kit/phoneNumbers';
import { restoreStoredPreferences } from '../kit/restoreStoredPreferences';
import {
  introduceToMarketing,
  markSignedIn,
  openSession,
  ownLogin,
  rememberClientId,
  showPlans,
  showUser,
  signedInUser,
  tellPhoneVersion,
  trackSignIn,
} from '../kit/signInSteps';
import { agreed, Refusal } from '../kit/refusal';

type SignInPage = {
  /** Where the sign-in began. */
  source: string;
  isInFront: () => boolean;
  emptyForm: () => void;
};

/** Signs in by password or code, takes over what the person has chosen and bought, and leads on. */
export function useSignIn({ source, isInFront, emptyForm }: SignInPage) {
  const navigation = useAppNavigation();
  const [endSession] = useLogout();

  async function leadOn(hasPreferences: boolean): Promise<void> {
    const isOnboarding = source === 'LanguageSelectionScreen';
    if (isOnboarding) {
      if (hasPreferences) void storeTexts([['isLoginFromLanguageScreen', 'true']]);
      emptyForm();
      if (isInFront()) {
        navigation.navigate('RecommendationsLoadingScreen', {
          userPreferences: true,
          isSkipOnboarding: 'true',
        });
      }
    }
    const plans = await getUserPlans().then(
      ({ data }) => data.plans ?? [],
      async (error: unknown) => {
        await showIfSignInExpired(error, endSession);
        return undefined;
      },
    );
    if (plans) {
      const hasBought = plans.length > 0;
      showPlans(plans);
      // Somebody whose plan has ended counts as well, until the plans are next checked.
      store.dispatch(setPremiumUser({ isPremiumUser: hasBought }));
      if (hasBought) store.dispatch(setuserHasPurchasedSubscription({ userHasPurchasedSubscription: true }));
    }
    store.dispatch(setSyncSubscriptionScreen(true));
    const isElsewhere = !isOnboarding && !isInFront();
    if (isElsewhere || (isOnboarding && !plans?.length)) return;
    navigation.navigate('MainStack', { screen: 'Premium' });
  }

  /** Set when a sign-in has failed after its code: that is used up, so the next try goes on from the answer to it. */
  const proven = useRef<Credentials & { answer: SsoAnswer }>(undefined);
  async function identify(given: Credentials, isCode: boolean): Promise<SsoAnswer> {
    const known = proven.current;
    proven.current = undefined;
    if (known?.identifier !== given.identifier || known.secret !== given.secret)
      return agreed(await askToSignIn(given, isCode));
    await authStorage.setAuthData(known.answer.data.data, known.answer.headers.authorization);
    return known.answer;
  }

  return async (given: Credentials, isCode: boolean): Promise<void> => {
    const method = `${given.isMobile ? 'mobile' : 'email'}+${isCode ? 'otp' : 'password'}`;
    tellPhoneVersion();
    const before = await authStorage.getAuthData();
    const answer = await identify(given, isCode);
    // Whoever goes back while this hangs can sign in anew.
    const isStillHere = noteAsker();

    const user = signedInUser(answer);
    const login = ownLogin(user, ssoNumber(user.cellNumber ?? ''));
    const hasSession = await openSession(user);
    if (!isStillHere()) return;
    if (!hasSession) {
      // The phone has kept the token with the answer, and would go on as this person. The token before it can be
      // that of another try, which has signed nobody in.
      await authStorage.putBack(before.authData?.clientId === currentClientId() ? before : {});
      void askForLostSignIn(endSession);
      if (isCode) proven.current = { ...given, answer };
      throw new Refusal();
    }

    const uniqueId = signedInUserId() || deviceInfo.uniqueId();
    const hasPreferences = await restoreStoredPreferences(user.clientId, uniqueId);
    if (!isStillHere()) return;
    void storeTexts([['isOnboarded', 'true']]);
    rememberClientId(user.clientId);
    introduceToMarketing(login);
    trackSignIn(method);
    showSuccessMessage('Signed in successfully.');
    markSignedIn(login);
    showUser(login);
    await leadOn(hasPreferences);
  };
}
