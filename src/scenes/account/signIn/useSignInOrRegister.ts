import { useState } from 'react';
import { useKXSSO } from '@/account/KXSSOContext';
import { hasStoredPreferences, ownPreferences } from '@/account/preferences/ownPreferences';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import {
  canContinueWith,
  faultOf,
  identifierIn,
  identifierLeft,
  identifierTyped,
  NO_IDENTIFIER,
} from './identifier';
import { leaveSignIn } from '../kit/leaveSignIn';
import { ssoAddress, usePhoneHint } from '../kit/phoneNumbers';
import { agreed } from '../kit/refusal';
import { useSignOnRun } from '../kit/useSignOnRun';

const { REFERRER, OTP_FOR } = authStorage;

export function useSignInOrRegister() {
  const navigation = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();
  const { run } = useSignOnRun();
  const { source: opener, cellNumber } = usePageParams<'SignInOrRegister'>();
  const source = opener || 'SignInOrRegister';

  const [field, setField] = useState({ ...NO_IDENTIFIER, text: cellNumber ?? '' });
  usePhoneHint((number) => setField({ ...NO_IDENTIFIER, text: number }));

  /** Checks whether there is an account. If not, the same request sends the first code. */
  const register = () =>
    run(async () => {
      const { identifier, isMobile } = identifierIn(field.text);
      const ask = isMobile ? ssoApi.mobileRegister : ssoApi.emailRegister;
      const result = await ask({
        otpFor: OTP_FOR.SIGNUP,
        referrer: REFERRER,
        ...ssoAddress(identifier, isMobile),
      });
      analyticsTracker.trackAppsFlyerEvents('logged_in');
      const { data: account } = agreed(result).data;
      navigation.whenInFront(() => {
        ssoActionDispatch('NAVIGATE_TO', opener || 'Profile');
        if (account?.registered === false) {
          navigation.push('CreateAccount', { emailOrPhone: identifier, isMobile, source });
        } else {
          analyticsTracker.trackAppsFlyerEvents('Sign_up_success', { eventAction: 'SignInOrRegister' });
          navigation.push('SSOSignIn', { emailOrNumber: identifier, source });
        }
      });
    });

  const signInOutside = (signIn: () => Promise<void>) =>
    run(async () => {
      await signIn();
      await ownPreferences();
      analyticsTracker.trackAppsFlyerEvents('logged_in');
      leaveSignIn(navigation, () => {
        if (source !== 'LanguageSelectionScreen') {
          navigation.navigate('HomeScreen', { source });
        } else if (hasStoredPreferences()) {
          navigation.navigate('RecommendationsLoadingScreen', { userPreferences: true });
        } else {
          navigation.navigate('LanguageSelectionScreen', { userPreferences: false });
        }
      });
    });

  return {
    field,
    canContinue: canContinueWith(field),
    type: (text: string) => setField(identifierTyped(field, text)),
    leaveField: () => setField(identifierLeft),
    clear: () => setField(NO_IDENTIFIER),
    pressContinue() {
      const errorText = faultOf(field.text);
      setField({ ...field, errorText });
      if (!errorText) void register();
    },
    signInOutside: (signIn: () => Promise<void>) => void signInOutside(signIn),
  };
}
