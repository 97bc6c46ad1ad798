import { useEffect, useRef, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage, showSuccessMessage } from '@/utils/flashMessages';
import {
  handleIdentifierValidation,
  handleSignInFormValidation,
  handleSignInPasswordValidation,
} from '@/utils/formValidators';
import { useCountdown } from '@/utils/useCountdown';
import { ssoAddress } from '../kit/phoneNumbers';
import { agreed, messageOf } from '../kit/refusal';
import { useSignOnRun } from '../kit/useSignOnRun';
import { useSmsCode } from '../kit/useSmsCode';
import { useSignIn } from './useSignIn';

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
  const { run, runBeside } = useSignOnRun();
  const { emailOrNumber = '', isMobileNumber = false, source = '' } = usePageParams<'SSOSignIn'>();

  const [form, setForm] = useState<Form>({
    ...EMPTY,
    identifier: emailOrNumber,
    isMobile: isMobileNumber,
    identifierError: emailOrNumber ? '' : null,
  });
  const change = (changes: Partial<Form>) => setForm((before) => ({ ...before, ...changes }));
  const signIn = useSignIn({ source, emptyForm: () => change(EMPTY) });
  const { identifier, isMobile, secret } = form;

  const [hasAskedForCode, setHasAskedForCode] = useState(false);
  // A new password leads back here with parameters of its own. The code that was asked for before is then forgotten.
  const { params: visit } = useRoute();
  const [codeOf, setCodeOf] = useState<{ visit?: object }>();
  const hasCode = !!codeOf && codeOf.visit === visit;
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
      setCodeOf({ visit });
      navigation.whenInFront(() => showSuccessMessage(`We have sent you a OTP at ${identifier}`));
    });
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
      // Somebody who comes back here may have a new password.
      change({ secret: '', secretError: null });
      navigation.navigate('ForgotPassword', { emailOrPhone: identifier, isMobile });
    },
  };
}
