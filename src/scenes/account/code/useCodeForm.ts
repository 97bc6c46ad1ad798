import { useRef, useState } from 'react';
import dayjs from 'dayjs';
import { getActivePlan } from '@/account/plans/useActivePlan';
import { useLogout } from '@/account/useLogout';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage, createSameUserCheck } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { store } from '@/store/store';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { extractDigits } from '@/utils/digits';
import { showSuccessMessage } from '@/utils/flashMessages';
import { useCountdown } from '@/utils/useCountdown';
import { replaceWrongCode } from '../shared/replaceWrongCode';
import { requireSuccess, ServerRefusal } from '../shared/accountError';
import { useReportAppExit } from '../shared/useReportAppExit';
import { useAccountTask } from '../shared/useAccountTask';
import { useSmsCode } from '../shared/useSmsCode';
import {
  getRecipientIdentity,
  getOtpRequestType,
  getCodePurpose,
  type CodeFlow,
  type CodeContext,
} from './codeContext';
import { deleteAccountWithCode, sendDeletionCode } from './deletionCode';
import { CODE_VERIFIERS, type NextStep } from './verifyCode';

const CODE_LENGTH = 6;
const RESEND_DELAY_SECONDS = 30;

/** All pages with this form have the same parameters. */
export const useCodeParams = () => usePageParams<'CreateAccount'>();

export function useCodeForm(flow: CodeFlow) {
  const params = useCodeParams();
  const navigation = useAppNavigation();
  const { runUnlessBusy, runConcurrently } = useAccountTask();
  const [endSession] = useLogout();
  const [secondsLeft, startCountdown] = useCountdown(RESEND_DELAY_SECONDS);
  const [code, setCode] = useState('');
  const [isCodeWrong, setIsCodeWrong] = useState(false);
  const wrongCode = useRef('');
  const [canVerify, setCanVerify] = useState(false);
  // Read once, because another page may change the setting before the code arrives.
  const [wantsAlerts] = useState(() => store.getState().whatsappConsentReducer.isWhatsappConsentEnabled);
  const context: CodeContext = { ...params, flow, navigation, wantsAlerts };
  const purpose = getCodePurpose(context);
  useReportAppExit('user_exit_provide_otp_page', { isEnabled: params.source === 'PersonalDetails' });

  async function deleteAccount(submittedCode: string): Promise<NextStep> {
    const { name: reasonName, value: customReason } = params.selectedItem ?? {};
    const planName = getActivePlan(store.getState())?.name || "''";
    const isSameUser = createSameUserCheck();
    await deleteAccountWithCode(submittedCode, params.selectedItem);
    return async () => {
      navigation.whenVisible(() => showSuccessMessage('Account deleted successfully'));
      analyticsTracker.track('account_deletion_success', {
        eventAction: `/${planName}/${dayjs().format('DD-MM-YYYY')}`,
        eventLabel: reasonName === 'Others' ? customReason : reasonName,
      });
      if (isSameUser()) await endSession((page) => navigation.whenVisible(() => navigation.navigate(page)));
    };
  }
  const verify =
    purpose === 'deleteAccount'
      ? deleteAccount
      : (submittedCode: string) => CODE_VERIFIERS[purpose](context, submittedCode);

  /** Marks a code as wrong only if the server refused it. After an outage, users can retry the same code. */
  async function verifyOrMarkWrong(submittedCode: string): Promise<NextStep> {
    try {
      return await verify(submittedCode);
    } catch (error) {
      if (error instanceof ServerRefusal) {
        wrongCode.current = submittedCode;
        setIsCodeWrong(true);
        setCanVerify(false);
        error.message ||= UI_TEXT.invalidOtp;
      }
      throw error;
    }
  }

  // The code that is being verified. A code works only once, so don't submit it again if the phone has already
  // submitted it from a text message while the user was typing it.
  const codeBeingVerified = useRef('');
  // The accepted code. Keep it until the next step is done, so that a retry doesn't verify it again.
  const verifiedCode = useRef<{ code: string; nextStep: NextStep }>(undefined);
  async function submitCode(submittedCode: string): Promise<void> {
    if (codeBeingVerified.current === submittedCode) return;
    codeBeingVerified.current = submittedCode;
    if (purpose !== 'deleteAccount') void analyticsTracker.screenView(`/signup/////${flow}/`, '/signup');
    await runConcurrently(async () => {
      if (verifiedCode.current?.code !== submittedCode)
        verifiedCode.current = { code: submittedCode, nextStep: await verifyOrMarkWrong(submittedCode) };
      await verifiedCode.current.nextStep();
      // Clear the form, because this page may stay open underneath the next one.
      verifiedCode.current = undefined;
      setCode('');
      setCanVerify(false);
    });
    codeBeingVerified.current = '';
  }
  useSmsCode((receivedCode) => {
    setCode(receivedCode);
    setCanVerify(true);
    void submitCode(receivedCode);
  });

  const resendCode = () =>
    runUnlessBusy(async () => {
      const sendCode = params.isMobile ? ssoApi.mobileGenerateOtp : ssoApi.emailGenerateOtp;
      reportResend(context);
      const body = {
        otpFor: getOtpRequestType(context),
        referrer: authStorage.REFERRER,
        ...getRecipientIdentity(params),
      };
      requireSuccess(await sendCode(body));
      navigation.whenVisible(() => showSuccessMessage(`We have sent you a OTP at ${params.emailOrPhone}`));
    });

  return {
    code,
    isCodeWrong,
    canVerify,
    secondsLeft,
    changeCode(text: string) {
      const newCode = replaceWrongCode(extractDigits(text), wrongCode).slice(0, CODE_LENGTH);
      setCode(newCode);
      if (newCode) setIsCodeWrong(false);
      setCanVerify(newCode.length === CODE_LENGTH);
    },
    handleVerifyPress: () => void submitCode(code),
    handleResendPress() {
      startCountdown(RESEND_DELAY_SECONDS);
      if (isCodeWrong) setCode('');
      setIsCodeWrong(false);
      void (purpose === 'deleteAccount'
        ? runUnlessBusy(() => sendDeletionCode(navigation, 'sso__resend_otp'))
        : resendCode());
    },
  };
}

function reportResend(context: CodeContext): void {
  const isForAlerts = context.navigatedFrom === 'EnterNoPage';
  const isForPlan =
    context.flow === 'REGISTER' && !isForAlerts && !!context.plansData && !!context.plansData.name;
  analyticsTracker.track(isForPlan ? 'subscription_resend_otp_requested' : 'sso__resend_otp', {
    eventAction: isForAlerts
      ? 'whatsapp_consent'
      : context.flow === 'FORGOT_PASSWORD'
        ? 'forgotpassword'
        : '',
    eventLabel: '',
    eventValue: '',
  });
}
