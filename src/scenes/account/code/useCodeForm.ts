import { useRef, useState } from 'react';
import dayjs from 'dayjs';
import { getGoodPlan } from '@/account/plans/useGoodPlan';
import { useLogout } from '@/account/useLogout';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { noteAsker } from '@/api/authStorage';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { store } from '@/store/store';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { digitsIn } from '@/utils/digits';
import { showSuccessMessage } from '@/utils/flashMessages';
import { useCountdown } from '@/utils/useCountdown';
import { afterWrongCode } from '../kit/afterWrongCode';
import { agreed, ServerRefusal } from '../kit/refusal';
import { useAppExitReport } from '../kit/useAppExitReport';
import { useSignOnRun } from '../kit/useSignOnRun';
import { useSmsCode } from '../kit/useSmsCode';
import { addressOf, codePurpose, roadOf, type CodeFlow, type CodeRoad } from './codeRoad';
import { deleteWithCode, sendDeletionCode } from './deletionCode';
import { VERIFY, type NextStep } from './verifyCode';

const CODE_LENGTH = 6;
const SECONDS_BETWEEN_CODES = 30;

/** All pages that ask for a code share one form, and so one list of parameters. */
export const useCodeParams = () => usePageParams<'CreateAccount'>();

export function useCodeForm(flow: CodeFlow) {
  const params = useCodeParams();
  const navigation = useAppNavigation();
  const { run, runBeside } = useSignOnRun();
  const [endSession] = useLogout();
  const [secondsLeft, startCountdown] = useCountdown(SECONDS_BETWEEN_CODES);
  const [code, setCode] = useState('');
  const [isRefused, setIsRefused] = useState(false);
  const wrongCode = useRef('');
  const [canVerify, setCanVerify] = useState(false);
  // Read once, because another page may change it before the code arrives.
  const [wantsAlerts] = useState(() => store.getState().whatsappConsentReducer.isWhatsappConsentEnabled);
  const road: CodeRoad = { ...params, flow, navigation, wantsAlerts };
  const kind = roadOf(road);
  useAppExitReport('user_exit_provide_otp_page', params.source === 'PersonalDetails');

  async function deleteAccount(otp: string): Promise<NextStep> {
    const { name, value } = params.selectedItem ?? {};
    const plan = getGoodPlan(store.getState())?.name || "''";
    const isStillHere = noteAsker();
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
  const verify = kind === 'deleteAccount' ? deleteAccount : (otp: string) => VERIFY[kind](road, otp);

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
      trackResend(road);
      const wish = { otpFor: codePurpose(road), referrer: authStorage.REFERRER, ...addressOf(params) };
      agreed(await ask(wish));
      navigation.whenInFront(() => showSuccessMessage(`We have sent you a OTP at ${params.emailOrPhone}`));
    });

  return {
    code,
    isRefused,
    canVerify,
    secondsLeft,
    type(typed: string) {
      const text = afterWrongCode(digitsIn(typed), wrongCode).slice(0, CODE_LENGTH);
      setCode(text);
      if (text) setIsRefused(false);
      setCanVerify(text.length === CODE_LENGTH);
    },
    pressVerify: () => void submitCode(code),
    pressResend() {
      startCountdown(SECONDS_BETWEEN_CODES);
      // The wrong code fills the field, and leaves no room to type the next one.
      if (isRefused) setCode('');
      setIsRefused(false);
      void (kind === 'deleteAccount'
        ? run(() => sendDeletionCode(navigation, 'sso__resend_otp'))
        : resendCode());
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
