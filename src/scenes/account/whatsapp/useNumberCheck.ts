import { useKXSSO } from '@/account/KXSSOContext';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { ssoNumber } from '../kit/phoneNumbers';
import { agreed } from '../kit/refusal';
import { useSignOnRun } from '../kit/useSignOnRun';

const { OTP_FOR, REFERRER } = authStorage;

/** Has a code sent to the number and opens the page that asks for it. */
export function useNumberCheck(): (number: string) => void {
  const navigation = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();
  const { routeName } = usePageParams<'EnterNoPage'>();
  const { run, isInFront } = useSignOnRun();

  const check = (number: string) =>
    run(async () => {
      const about = (otpFor: string) => ({
        otpFor,
        referrer: REFERRER,
        cellNumber: ssoNumber(number),
        email: '',
        fullname: '',
      });
      // Somebody new gets their code with this answer.
      const account = agreed(await ssoApi.mobileRegister(about(OTP_FOR.SIGNUP)));
      const registered = account.data.data?.registered !== false;
      if (registered) {
        analyticsTracker.trackAppsFlyerEvents('logged_in');
        agreed(await ssoApi.mobileGenerateOtp(about(OTP_FOR.LOGIN)));
      }
      analyticsTracker.track('sso__generate_otp', {
        eventAction: 'whatsapp_consent',
        eventLabel: '',
        eventValue: '',
      });
      if (!isInFront()) return;
      ssoActionDispatch('NAVIGATE_TO', 'Home');
      navigation.navigate('CreateAccount', {
        fullname: '',
        emailOrPhone: number,
        email: '',
        isMobile: true,
        source: '',
        isSubscriptionFlow: true,
        registered,
        plansData: '',
        paramsData: '',
        navigatedFrom: routeName,
        enableWhatsapp: true,
      });
    });
  return (number) => void check(number);
}
