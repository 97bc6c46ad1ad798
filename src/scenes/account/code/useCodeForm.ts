import { useRef, useState } from 'react';
import dayjs from 'dayjs';
import { verifyDeleteAccountOtp } from '@/account/accountDeletion';
import { useLogout } from '@/account/useLogout';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { store } from '@/store/store';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage, showSuccessMessage } from '@/utils/flashMessages';
import { useCountdown } from '@/utils/useCountdown';
import { agreed } from '../kit/refusal';
import { useAppExitReport } from '../kit/useAppExitReport';
import { useSignOnRun } from '../kit/useSignOnRun';
import { useSmsCode } from '../kit/useSmsCode';
import { addressOf, codePurpose, roadOf, type CodeFlow, type CodeRoad } from './codeRoad';
import { sendDeletionCode } from './deletionCode';
import { VERIFY } from './verifyCode';

const CODE_LENGTH = 6;
const SECONDS_BETWEEN_CODES = 30;

/** The pages that ask for a code share one form, and so one list of parameters. */
export const useCodeParams = () => usePageParams<'CreateAccount'>();

export function useCodeForm(flow: CodeFlow) {
  const params = useCodeParams();
  const navigation = useAppNavigation();
  const { run, runBeside, isInFront } = useSignOnRun();
  const [endSession] = useLogout();
  const [secondsLeft, startCountdown] = useCountdown(SECONDS_BETWEEN_CODES);
  const [code, setCode] = useState('');
  const [isRefused, setIsRefused] = useState(false);
  const [canVerify, setCanVerify] = useState(false);
  const road: CodeRoad = { ...params, flow, navigation, isInFront };
  const kind = roadOf(road);
  useAppExitReport('user_exit_provide_otp_page', params.source === 'PersonalDetails');

  async function deleteAccount(otp: string): Promise<void> {
    const { name, value } = params.selectedItem ?? {};
    const plan = store.getState().plansReducer.mySubscriptionPlans[0]?.name || "''";
    await verifyDeleteAccountOtp(otp, params.selectedItem);
    showSuccessMessage('Account deleted successfully');
    analyticsTracker.track('account_deletion_success', {
      eventAction: `/${plan}/${dayjs().format('DD-MM-YYYY')}`,
      eventLabel: name === 'Others' ? value : name,
    });
    await endSession();
  }

  function failVerification(message: string): void {
    setIsRefused(true);
    setCanVerify(false);
    showErrorMessage(message);
  }

  // The phone reads a code and somebody types the same one: it is right only once.
  const underWay = useRef('');
  async function submitCode(otp: string): Promise<void> {
    if (underWay.current === otp) return;
    underWay.current = otp;
    if (kind !== 'deleteAccount') void analyticsTracker.screenView(`/signup/////${flow}/`, '/signup');
    const verify = kind === 'deleteAccount' ? deleteAccount : (text: string) => VERIFY[kind](road, text);
    await runBeside(async () => {
      await verify(otp);
      // It is used up, and this page can stay open below the next one.
      setCode('');
      setCanVerify(false);
    }, failVerification);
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
      trackResend(road);
      const wish = { otpFor: codePurpose(road), referrer: authStorage.REFERRER, ...addressOf(params) };
      agreed(await ask(wish));
      showSuccessMessage(`We have sent you a OTP at ${params.emailOrPhone}`);
    });

  return {
    code,
    isRefused,
    canVerify,
    secondsLeft,
    type(typed: string) {
      const text = typed.trim();
      setCode(text);
      if (text) setIsRefused(false);
      setCanVerify(text.length === CODE_LENGTH);
    },
    pressVerify: () => void submitCode(code),
    pressResend() {
      startCountdown(SECONDS_BETWEEN_CODES);
      setIsRefused(false);
      void (kind === 'deleteAccount' ? run(() => sendDeletionCode('sso__resend_otp')) : resendCode());
    },
  };
}

function trackResend(road: CodeRoad): void {
  const isForAlerts = road.navigatedFrom === 'EnterNoPage';
  const isForPlan = road.flow === 'REGISTER' && !isForAlerts && !!road.plansData && !!road.plansData.name;
  analyticsTracker.track(isForPlan ? 'subscription_resend_otp_requested' : 'sso__resend_otp', {
    eventAction: isForAlerts ? 'whatsapp_consent' : road.flow === 'FORGOT_PASSWORD' ? 'forgotpassword' : '',
    eventLabel: '',
    eventValue: '',
  });
}
