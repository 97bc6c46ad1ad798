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
import { getSsoIdentity } from '../shared/phoneNumbers';
import { replaceWrongCode } from '../shared/replaceWrongCode';
import { requireSuccess, getAccountErrorMessage } from '../shared/accountError';
import { useAccountTask } from '../shared/useAccountTask';
import { useSmsCode } from '../shared/useSmsCode';
import {
  getIdentifierError,
  parseIdentifier,
  validateIdentifierOnBlur,
  updateIdentifier,
  EMPTY_FIELD,
} from './identifier';
import { useSignIn } from './useSignIn';

const { REFERRER, OTP_FOR } = authStorage;
const RESEND_DELAY_SECONDS = 60;

/** Tells codes from passwords: codes have six digits, and new passwords at least eight characters. */
const isSixDigitCode = (secret: string) => /^\d{6}$/.test(secret);
/** Users may paste a code with a space or hyphen, or type it in the digits of another script. */
const normalizeCode = (secret: string) => toAsciiDigits(secret).replace(/[\s-]/g, '');

export function useSsoSignInForm() {
  const navigation = useAppNavigation();
  const { runUnlessBusy, runConcurrently } = useAccountTask();
  const { emailOrNumber = '', source = '' } = usePageParams<'SSOSignIn'>();

  const [identifierField, setIdentifierField] = useState(
    validateIdentifierOnBlur({ ...EMPTY_FIELD, text: emailOrNumber }),
  );
  /** The field for the password or one-time code. */
  const [secretField, setSecretField] = useState(EMPTY_FIELD);
  const { identifier, isMobile } = parseIdentifier(identifierField.text);
  const clearForm = () => {
    setIdentifierField(EMPTY_FIELD);
    setSecretField(EMPTY_FIELD);
  };
  const signIn = useSignIn({ source, clearForm });

  const [hasTappedSendCode, setHasTappedSendCode] = useState(false);
  // After a password reset, this page gets new parameters. It then expects the new password, unless the user requests
  // another code.
  const { params: routeParams } = useRoute();
  const [codeRequest, setCodeRequest] = useState<{ routeParams?: object }>();
  const isCodeExpected = !!codeRequest && codeRequest.routeParams === routeParams;
  const [secondsLeft, startCountdown] = useCountdown();

  useEffect(() => {
    void analyticsTracker.screenView(`/login/////${source}/`, '/login');
  }, [source]);

  function validateIdentifier(): boolean {
    const errorText = getIdentifierError(identifierField.text);
    setIdentifierField((field) => ({ ...field, errorText }));
    return !errorText;
  }

  const sendCode = (otpFor: string) => {
    const sendRequest = isMobile ? ssoApi.mobileGenerateOtp : ssoApi.emailGenerateOtp;
    return sendRequest({ otpFor, referrer: REFERRER, ...getSsoIdentity(identifier, isMobile) });
  };

  function handleSendCodePress(): void {
    setHasTappedSendCode(true);
    analyticsTracker.track(hasTappedSendCode ? 'sso__resend_otp' : 'sso__generate_otp', {
      eventAction: 'login',
      eventLabel: '',
      eventValue: '',
    });
    if (!validateIdentifier()) return;
    void runUnlessBusy(async () => {
      requireSuccess(await sendCode(OTP_FOR.LOGIN));
      startCountdown(RESEND_DELAY_SECONDS);
      setCodeRequest({ routeParams });
      navigation.whenVisible(() => showSuccessMessage(`We have sent you a OTP at ${identifier}`));
    });
  }

  /** The last submitted code, exactly as it was in the field. */
  const submittedCode = useRef('');
  const lastSmsCode = useRef('');
  useSmsCode((code) => {
    // Codes for email addresses don't come by text message, so this one is for something else.
    if (!isMobile || lastSmsCode.current === code) return;
    lastSmsCode.current = code;
    submittedCode.current = code;
    setSecretField((field) => ({ ...field, text: code }));
    void runConcurrently(() => signIn({ identifier, isMobile, secret: code, usesOtp: true }));
  });

  return {
    identifierField,
    secretField,
    isCodeExpected,
    hasTappedSendCode,
    secondsLeft,
    changeIdentifier: (typed: string) => setIdentifierField((field) => updateIdentifier(field, typed)),
    validateIdentifier: () => void validateIdentifier(),
    changeSecret(typed: string) {
      const text = replaceWrongCode(typed.trim(), submittedCode);
      setSecretField((field) => (text ? { ...field, text } : EMPTY_FIELD));
    },
    validateSecret: () =>
      setSecretField((field) =>
        field.text ? { ...field, errorText: handleSignInPasswordValidation(field.text) } : field,
      ),
    handleSendCodePress,
    handleSignInPress() {
      const message =
        getIdentifierError(identifierField.text) || handleSignInPasswordValidation(secretField.text);
      if (message) return showErrorMessage(message);
      const code = normalizeCode(secretField.text);
      const usesOtp = isCodeExpected && isSixDigitCode(code);
      if (usesOtp) submittedCode.current = secretField.text;
      void runUnlessBusy(() =>
        signIn({ identifier, isMobile, secret: usesOtp ? code : secretField.text, usesOtp }),
      );
    },
    handleForgotPasswordPress() {
      // A second tap may come before the next page opens.
      if (!navigation.isFocused()) return;
      analyticsTracker.track('sso_forgot_password', { eventAction: 'click' });
      if (!validateIdentifier()) return;
      sendCode(OTP_FOR.FORGOT_PASSWORD)
        .then(requireSuccess)
        .catch((error: unknown) => showErrorMessage(getAccountErrorMessage(error)));
      // Clear the old password, because users may return with a new one.
      setSecretField(EMPTY_FIELD);
      navigation.push('ForgotPassword', { emailOrPhone: identifier, isMobile });
    },
  };
}
