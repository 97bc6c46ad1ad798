import { useRef, useState } from 'react';
import dayjs from 'dayjs';
import { getActivePlan } from '@/account/plans/useActivePlan';
import { useLogout } from '@/account/useLogout';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { createSameUserCheck } from '@/api/authStorage';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { store } from '@/store/store';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { extractDigits } from '@/utils/digits';
import { showSuccessMessage } from '@/utils/flashMessages';
import { useCountdown } from '@/utils/useCountdown';
import { replaceWrongCode } from '../kit/replaceWrongCode';
import { requireSuccess, ServerRefusal } from '../kit/signInError';
import { useAppExitReport } from '../kit/useAppExitReport';
import { useSignInTask } from '../kit/useSignInTask';
import { useSmsCode } from '../kit/useSmsCode';
import { identityOf, getOtpFor, getCodePurpose, type CodeFlow, type CodeContext } from './codeContext';
import { deleteWithCode, sendDeletionCode } from './deletionCode';
import { CODE_VERIFIERS, type NextStep } from './verifyCode';

const CODE_LENGTH = 6;
const RESEND_DELAY = 30;

/** All pages that ask for a code share one form, and so one list of parameters. */
export const useCodeParams = () => usePageParams<'CreateAccount'>();

export function useCodeForm(flow: CodeFlow) {
  const params = useCodeParams();
  const navigation = useAppNavigation();
  const { run, runBeside } = useSignInTask();
  const [endSession] = useLogout();
  const [secondsLeft, startCountdown] = useCountdown(RESEND_DELAY);
  const [code, setCode] = useState('');
  const [isRefused, setIsRefused] = useState(false);
  const wrongCode = useRef('');
  const [canVerify, setCanVerify] = useState(false);
  // Read once, because another page may change it before the code arrives.
  const [wantsAlerts] = useState(() => store.getState().whatsappConsentReducer.isWhatsappConsentEnabled);
  const context: CodeContext = { ...params, flow, navigation, wantsAlerts };
  const kind = getCodePurpose(context);
  useAppExitReport('user_exit_provide_otp_page', params.source === 'PersonalDetails');

  async function deleteAccount(otp: string): Promise<NextStep> {
    const { name, value } = params.selectedItem ?? {};
    const plan = getActivePlan(store.getState())?.name || "''";
    const isStillHere = createSameUserCheck();
    await deleteWithCode(otp, params.selectedItem);
    return async () => {
      navigation.whenInFront(() => showSuccessMessage('Account deleted successfully'));
      analyticsTracker.track('account_deletion_success', {
        eventAction: `/${plan}/${dayjs().format('DD-MM-YYYY')}`,
        eventLabel: name === 'Others' ? value : name,
      });
      if (isStillHere()) await endSession((page) => navigation.whenInFront(() => navigation.navigate(page)));
    };
  }
  const verify =
    kind === 'deleteAccount' ? deleteAccount : (otp: string) => CODE_VERIFIERS[kind](context, otp);

  /** Marks a code as wrong only if the server refused it. After an outage, users can retry the same one. */
  async function proveCode(otp: string): Promise<NextStep> {
    try {
      return await verify(otp);
    } catch (error) {
      if (error instanceof ServerRefusal) {
        wrongCode.current = otp;
        setIsRefused(true);
        setCanVerify(false);
        error.message ||= UI_TEXT.invalidOtp;
      }
      throw error;
    }
  }

  // A code works only once, but the phone may read it while the user types it.
  const underWay = useRef('');
  const proven = useRef<{ otp: string; goOn: NextStep }>(undefined);
  async function submitCode(otp: string): Promise<void> {
    if (underWay.current === otp) return;
    underWay.current = otp;
    if (kind !== 'deleteAccount') void analyticsTracker.screenView(`/signup/////${flow}/`, '/signup');
    await runBeside(async () => {
      if (proven.current?.otp !== otp) proven.current = { otp, goOn: await proveCode(otp) };
      await proven.current.goOn();
      // This page may stay open below the next one.
      proven.current = undefined;
      setCode('');
      setCanVerify(false);
    });
    underWay.current = '';
  }
  useSmsCode((otp) => {
    setCode(otp);
    setCanVerify(true);
    void submitCode(otp);
  });

  const resendCode = () =>
    run(async () => {
      const ask = params.isMobile ? ssoApi.mobileGenerateOtp : ssoApi.emailGenerateOtp;
      trackResend(context);
      const wish = { otpFor: getOtpFor(context), referrer: authStorage.REFERRER, ...identityOf(params) };
      requireSuccess(await ask(wish));
      navigation.whenInFront(() => showSuccessMessage(`We have sent you a OTP at ${params.emailOrPhone}`));
    });

  return {
    code,
    isRefused,
    canVerify,
    secondsLeft,
    type(typed: string) {
      const text = replaceWrongCode(extractDigits(typed), wrongCode).slice(0, CODE_LENGTH);
      setCode(text);
      if (text) setIsRefused(false);
      setCanVerify(text.length === CODE_LENGTH);
    },
    pressVerify: () => void submitCode(code),
    pressResend() {
      startCountdown(RESEND_DELAY);
      // The wrong code fills the field, and leaves no room to type the next one.
      if (isRefused) setCode('');
      setIsRefused(false);
      void (kind === 'deleteAccount'
        ? run(() => sendDeletionCode(navigation, 'sso__resend_otp'))
        : resendCode());
    },
  };
}

function trackResend(context: CodeContext): void {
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
