import { useEffect, useRef, useState } from 'react';
import { signedInUserId } from '@/account/currentUser';
import { isSignInExpired, showLoginRequired } from '@/account/loginRequired';
import { getUserPlans } from '@/account/plans/subscriptionService';
import { useLogout } from '@/account/useLogout';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { deviceInfo } from '@/platform/deviceInfo';
import {
  setPremiumUser,
  setSyncSubscriptionScreen,
  setuserHasPurchasedSubscription,
} from '@/store/actions/user';
import { store } from '@/store/store';
import { storeTexts } from '@/store/storeTexts';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage, showSuccessMessage } from '@/utils/flashMessages';
import {
  handleIdentifierValidation,
  handleSignInFormValidation,
  handleSignInPasswordValidation,
} from '@/utils/formValidators';
import { useCountdown } from '@/utils/useCountdown';
import { askToSignIn } from './askToSignIn';
import { ssoAddress, ssoNumber } from './kit/phoneNumbers';
import { restoreStoredPreferences } from './kit/restoreStoredPreferences';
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
} from './kit/signInSteps';
import { agreed, messageOf, Refusal } from './kit/refusal';
import { useSignOnRun } from './kit/useSignOnRun';
import { useSmsCode } from './kit/useSmsCode';

const { REFERRER, OTP_FOR } = authStorage;
const SECONDS_BETWEEN_CODES = 60;

type Form = {
  identifier: string;
  isMobile: boolean;
  /** The password or the one-time code. */
  secret: string;
  /** How each field was judged: not yet (null), good (""), or a message. */
  identifierError: string | null;
  secretError: string | null;
};
const EMPTY = { identifier: '', secret: '', identifierError: null, secretError: null };

export function useSsoSignIn() {
  const navigation = useAppNavigation();
  const [endSession] = useLogout();
  const { run, runBeside, isInFront } = useSignOnRun();
  const { emailOrNumber = '', isMobileNumber = false, source = '' } = usePageParams<'SSOSignIn'>();

  const [form, setForm] = useState<Form>({
    ...EMPTY,
    identifier: emailOrNumber,
    isMobile: isMobileNumber,
    identifierError: emailOrNumber ? '' : null,
  });
  const change = (changes: Partial<Form>) => setForm((before) => ({ ...before, ...changes }));
  const { identifier, isMobile, secret } = form;

  const [hasAskedForCode, setHasAskedForCode] = useState(false);
  const [hasCode, setHasCode] = useState(false);
  const [secondsLeft, startCountdown] = useCountdown();

  useEffect(() => {
    void analyticsTracker.screenView(`/login/////${source}/`, '/login');
  }, [source]);

  function checkIdentifier(): boolean {
    const identifierError = handleIdentifierValidation(identifier, isMobile);
    change({ identifierError });
    return !identifierError;
  }

  const askForCode = (otpFor: string) => {
    const ask = isMobile ? ssoApi.mobileGenerateOtp : ssoApi.emailGenerateOtp;
    return ask({ otpFor, referrer: REFERRER, ...ssoAddress(identifier, isMobile) });
  };

  function pressCode(): void {
    setHasAskedForCode(true);
    analyticsTracker.track(hasAskedForCode ? 'sso__resend_otp' : 'sso__generate_otp', {
      eventAction: 'login',
      eventLabel: '',
      eventValue: '',
    });
    if (!checkIdentifier()) return;
    void run(async () => {
      agreed(await askForCode(OTP_FOR.LOGIN));
      startCountdown(SECONDS_BETWEEN_CODES);
      setHasCode(true);
      showSuccessMessage(`We have sent you a OTP at ${identifier}`);
    });
  }

  async function leadOn(hasPreferences: boolean): Promise<void> {
    const isOnboarding = source === 'LanguageSelectionScreen';
    if (isOnboarding) {
      if (hasPreferences) void storeTexts([['isLoginFromLanguageScreen', 'true']]);
      change(EMPTY);
      if (isInFront()) {
        navigation.navigate('RecommendationsLoadingScreen', {
          userPreferences: true,
          isSkipOnboarding: 'true',
        });
      }
    }
    const plans = await getUserPlans().then(
      ({ data }) => data.plans ?? [],
      (error: unknown) => {
        if (isSignInExpired(error)) showLoginRequired(() => void endSession());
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
    navigation.navigate('MainStack', { source: 'HomeScreen', screen: 'Premium' });
  }

  async function signIn(given: Form, isCode: boolean): Promise<void> {
    const method = `${given.isMobile ? 'mobile' : 'email'}+${isCode ? 'otp' : 'password'}`;
    tellPhoneVersion();
    const answer = agreed(await askToSignIn(given, isCode));

    const user = signedInUser(answer);
    const login = ownLogin(user, ssoNumber(user.cellNumber ?? ''));
    rememberClientId(user.clientId);
    introduceToMarketing(login);
    void storeTexts([['isOnboarded', 'true']]);
    trackSignIn(method);
    if (!(await openSession(user))) throw new Refusal();

    const uniqueId = signedInUserId() || deviceInfo.uniqueId();
    const hasPreferences = await restoreStoredPreferences(user.clientId, uniqueId);
    showSuccessMessage('Signed in successfully.');
    markSignedIn(login);
    showUser(login);
    await leadOn(hasPreferences);
  }

  const codeUnderWay = useRef('');
  useSmsCode((code) => {
    // By e-mail the code goes elsewhere, so this message is about something else.
    if (!isMobile || codeUnderWay.current === code) return;
    codeUnderWay.current = code;
    const withCode = { ...form, secret: code };
    setForm(withCode);
    void runBeside(() => signIn(withCode, true));
  });

  return {
    form,
    hasCode,
    hasAskedForCode,
    secondsLeft,
    typeIdentifier(typed: string) {
      const text = typed.trim();
      if (!text) change({ identifier: '', identifierError: null, isMobile: false });
      else change({ identifier: text, isMobile: isMobile || /^\d$/.test(text) });
    },
    leaveIdentifier: () => void checkIdentifier(),
    typeSecret(typed: string) {
      const text = typed.trim();
      change({ secret: text, ...(!text && { secretError: null }) });
    },
    leaveSecret: () => secret && change({ secretError: handleSignInPasswordValidation(secret) }),
    pressCode,
    pressSignIn() {
      const message = handleSignInFormValidation(identifier, isMobile, secret);
      if (message) showErrorMessage(message);
      else void run(() => signIn(form, hasCode));
    },
    pressForgotten() {
      // A second press comes before the next page is there.
      if (!navigation.isFocused()) return;
      analyticsTracker.track('sso_forgot_password', { eventAction: 'click' });
      if (!checkIdentifier()) return;
      askForCode(OTP_FOR.FORGOT_PASSWORD)
        .then(agreed)
        .catch((error: unknown) => showErrorMessage(messageOf(error)));
      // Somebody who comes back here has a new password, and no code.
      change({ secret: '', secretError: null });
      setHasCode(false);
      navigation.navigate('ForgotPassword', { emailOrPhone: identifier, isMobile });
    },
  };
}
