import { useState } from 'react';
import { useKXSSO } from '@/account/KXSSOContext';
import { hasStoredPreferences, ownPreferences } from '@/account/preferences/ownPreferences';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { handleIdentifierValidation } from '@/utils/formValidators';
import {
  identifierLeft,
  identifierTyped,
  mobileIdentifier,
  NO_IDENTIFIER,
  type Identifier,
} from './identifier';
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

  const [field, setField] = useState<Identifier>(cellNumber ? mobileIdentifier(cellNumber) : NO_IDENTIFIER);
  usePhoneHint((number) => setField(mobileIdentifier(number)));

  /** Asks whether there is an account. Somebody new gets their first code with the answer. */
  const register = () =>
    run(async () => {
      const { text, isMobile } = field;
      const ask = isMobile ? ssoApi.mobileRegister : ssoApi.emailRegister;
      const result = await ask({ otpFor: OTP_FOR.SIGNUP, referrer: REFERRER, ...ssoAddress(text, isMobile) });
      analyticsTracker.trackAppsFlyerEvents('logged_in');
      const { data: account } = agreed(result).data;
      navigation.whenInFront(() => {
        ssoActionDispatch('NAVIGATE_TO', opener || 'Profile');
        if (account?.registered === false) {
          navigation.navigate('CreateAccount', { emailOrPhone: text, isMobile, source });
        } else {
          analyticsTracker.trackAppsFlyerEvents('Sign_up_success', { eventAction: 'SignInOrRegister' });
          navigation.navigate('SSOSignIn', { emailOrNumber: text, isMobileNumber: isMobile, source });
        }
      });
    });

  const signInOutside = (signIn: () => Promise<void>) =>
    run(async () => {
      await signIn();
      await ownPreferences();
      analyticsTracker.trackAppsFlyerEvents('logged_in');
      navigation.whenInFront(() => {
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
    type: (text: string) => setField(identifierTyped(field, text)),
    leaveField: () => setField(identifierLeft),
    clear: () => setField(NO_IDENTIFIER),
    pressContinue() {
      const errorText = handleIdentifierValidation(field.text, field.isMobile);
      setField({ ...field, errorText });
      if (!errorText) void register();
    },
    signInOutside: (signIn: () => Promise<void>) => void signInOutside(signIn),
  };
}
