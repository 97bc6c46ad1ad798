import { useEffect, useRef, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage, showSuccessMessage } from '@/utils/flashMessages';
import { toAsciiDigits } from '@/utils/digits';
import { handleSignInPasswordValidation } from '@/utils/formValidators';
import { useCountdown } from '@/utils/useCountdown';
import { getSsoIdentity } from '../kit/phoneNumbers';
import { replaceWrongCode } from '../kit/replaceWrongCode';
import { requireSuccess, getErrorMessage } from '../kit/signInError';
import { useSignInTask } from '../kit/useSignInTask';
import { useSmsCode } from '../kit/useSmsCode';
import {
  getIdentifierError,
  parseIdentifier,
  validateIdentifierOnBlur,
  updateIdentifier,
  EMPTY_FIELD,
  type FormField,
} from './identifier';
import { useSignIn } from './useSignIn';

const { REFERRER, OTP_FOR } = authStorage;
const RESEND_DELAY = 60;

/** One field takes the password or the one-time code. It is validated like the other field. */
const EMPTY_SECRET: FormField = { text: '', errorText: null };
/** Passwords are longer. */
const looksLikeCode = (secret: string) => /^\d{6}$/.test(secret);
/** Codes may be pasted with a gap, or typed with the digits of any keyboard. */
const parseCode = (secret: string) => toAsciiDigits(secret).replace(/[\s-]/g, '');

export function useSsoSignIn() {
  const navigation = useAppNavigation();
  const { run, runBeside } = useSignInTask();
  const { emailOrNumber = '', source = '' } = usePageParams<'SSOSignIn'>();

  const [who, setWho] = useState(validateIdentifierOnBlur({ ...EMPTY_FIELD, text: emailOrNumber }));
  const [secret, setSecret] = useState(EMPTY_SECRET);
  const { identifier, isMobile } = parseIdentifier(who.text);
  const clearForm = () => {
    setWho(EMPTY_FIELD);
    setSecret(EMPTY_SECRET);
  };
  const signIn = useSignIn({ source, clearForm });

  const [hasAskedForCode, setHasAskedForCode] = useState(false);
  // Setting a new password returns to this page with new parameters. A code requested before that is forgotten.
  const { params: visit } = useRoute();
  const [codeOf, setCodeOf] = useState<{ visit?: object }>();
  const hasCode = !!codeOf && codeOf.visit === visit;
  const [secondsLeft, startCountdown] = useCountdown();

  useEffect(() => {
    void analyticsTracker.screenView(`/login/////${source}/`, '/login');
  }, [source]);

  function checkIdentifier(): boolean {
    const errorText = getIdentifierError(who.text);
    setWho((before) => ({ ...before, errorText }));
    return !errorText;
  }

  const askForCode = (otpFor: string) => {
    const ask = isMobile ? ssoApi.mobileGenerateOtp : ssoApi.emailGenerateOtp;
    return ask({ otpFor, referrer: REFERRER, ...getSsoIdentity(identifier, isMobile) });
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
      requireSuccess(await askForCode(OTP_FOR.LOGIN));
      startCountdown(RESEND_DELAY);
      setCodeOf({ visit });
      navigation.whenInFront(() => showSuccessMessage(`We have sent you a OTP at ${identifier}`));
    });
  }

  /** The code that was submitted last, as it stands in the field. */
  const sentCode = useRef('');
  const codeUnderWay = useRef('');
  useSmsCode((code) => {
    // With an email address, the code doesn't come by text message, so this one is for something else.
    if (!isMobile || codeUnderWay.current === code) return;
    codeUnderWay.current = code;
    sentCode.current = code;
    setSecret((before) => ({ ...before, text: code }));
    void runBeside(() => signIn({ identifier, isMobile, secret: code }, true));
  });

  return {
    who,
    secret,
    hasCode,
    hasAskedForCode,
    secondsLeft,
    typeIdentifier: (typed: string) => setWho((before) => updateIdentifier(before, typed)),
    leaveIdentifier: () => void checkIdentifier(),
    typeSecret(typed: string) {
      const text = replaceWrongCode(typed.trim(), sentCode);
      setSecret((before) => (text ? { ...before, text } : EMPTY_SECRET));
    },
    leaveSecret: () =>
      setSecret((before) =>
        before.text ? { ...before, errorText: handleSignInPasswordValidation(before.text) } : before,
      ),
    pressCode,
    pressSignIn() {
      const message = getIdentifierError(who.text) || handleSignInPasswordValidation(secret.text);
      if (message) return showErrorMessage(message);
      const code = parseCode(secret.text);
      const isCode = hasCode && looksLikeCode(code);
      if (isCode) sentCode.current = secret.text;
      void run(() => signIn({ identifier, isMobile, secret: isCode ? code : secret.text }, isCode));
    },
    pressForgotten() {
      // A second press may come before the next page opens.
      if (!navigation.isFocused()) return;
      analyticsTracker.track('sso_forgot_password', { eventAction: 'click' });
      if (!checkIdentifier()) return;
      askForCode(OTP_FOR.FORGOT_PASSWORD)
        .then(requireSuccess)
        .catch((error: unknown) => showErrorMessage(getErrorMessage(error)));
      // Users who return may have a new password.
      setSecret(EMPTY_SECRET);
      navigation.push('ForgotPassword', { emailOrPhone: identifier, isMobile });
    },
  };
}
