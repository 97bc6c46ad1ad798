import { useKXSSO } from '@/account/KXSSOContext';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { sendCodeToNumber } from '../shared/sendCodeToNumber';
import { useAccountTask } from '../shared/useAccountTask';

/** Returns a function that sends a code to a guest, and opens the page where they enter it to get WhatsApp alerts. */
export function useSendWhatsappAlertsCode(): (number: string) => void {
  const navigation = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();
  const { routeName } = usePageParams<'EnterNoPage'>();
  const { runUnlessBusy } = useAccountTask();

  const sendCode = (number: string) =>
    runUnlessBusy(async () => {
      const { registered } = await sendCodeToNumber({ number, email: '', name: '' });
      analyticsTracker.track('sso__generate_otp', {
        eventAction: 'whatsapp_consent',
        eventLabel: '',
        eventValue: '',
      });
      navigation.whenVisible(() => {
        // Make the close button on the next page open Home.
        ssoActionDispatch('NAVIGATE_TO', 'Home');
        navigation.push('CreateAccount', {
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
    });
  return (number) => void sendCode(number);
}
