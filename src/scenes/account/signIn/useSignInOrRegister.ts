import { useState } from 'react';
import { useKXSSO } from '@/account/KXSSOContext';
import { hasStoredPreferences, loadPreferences } from '@/account/preferences/userPreferences';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { authStorage } from '@/api/authStorage';
import { ssoApi } from '@/api/signOnClient';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import {
  canContinueWith,
  getIdentifierError,
  parseIdentifier,
  validateIdentifierOnBlur,
  updateIdentifier,
  EMPTY_FIELD,
} from './identifier';
import { continueAfterSignIn } from '../shared/continueAfterSignIn';
import { getSsoIdentity, usePhoneNumberHint } from '../shared/phoneNumbers';
import { requireSuccess } from '../shared/accountError';
import { useAccountTask } from '../shared/useAccountTask';

const { REFERRER, OTP_FOR } = authStorage;

export function useSignInOrRegister() {
  const navigation = useAppNavigation();
  const { ssoActionDispatch } = useKXSSO();
  const { runUnlessBusy } = useAccountTask();
  const { source: opener, cellNumber } = usePageParams<'SignInOrRegister'>();
  const source = opener || 'SignInOrRegister';

  const [field, setField] = useState({ ...EMPTY_FIELD, text: cellNumber ?? '' });
  usePhoneNumberHint((number) => setField({ ...EMPTY_FIELD, text: number }));

  /** Checks whether the user has an account, and opens the next page. For new users, the same request sends a code. */
  const checkAccountAndContinue = () =>
    runUnlessBusy(async () => {
      const { identifier, isMobile } = parseIdentifier(field.text);
      const sendRequest = isMobile ? ssoApi.mobileRegister : ssoApi.emailRegister;
      const result = await sendRequest({
        otpFor: OTP_FOR.SIGNUP,
        referrer: REFERRER,
        ...getSsoIdentity(identifier, isMobile),
      });
      analyticsTracker.trackAppsFlyerEvents('logged_in');
      const { data: account } = requireSuccess(result).data;
      navigation.whenVisible(() => {
        // "Profile" isn't the name of a page, so the close button then goes back one page.
        ssoActionDispatch('NAVIGATE_TO', opener || 'Profile');
        if (account?.registered === false) {
          navigation.push('CreateAccount', { emailOrPhone: identifier, isMobile, source });
        } else {
          // Despite its name, this event is sent here for users who already have an account.
          analyticsTracker.trackAppsFlyerEvents('Sign_up_success', { eventAction: 'SignInOrRegister' });
          navigation.push('SSOSignIn', { emailOrNumber: identifier, source });
        }
      });
    });

  const signInWithSocialAccount = (signIn: () => Promise<void>) =>
    runUnlessBusy(async () => {
      await signIn();
      await loadPreferences();
      analyticsTracker.trackAppsFlyerEvents('logged_in');
      continueAfterSignIn(navigation, () => {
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
    changeText: (text: string) => setField(updateIdentifier(field, text)),
    validateField: () => setField(validateIdentifierOnBlur),
    clearField: () => setField(EMPTY_FIELD),
    handleContinuePress() {
      const errorText = getIdentifierError(field.text);
      setField({ ...field, errorText });
      if (!errorText) void checkAccountAndContinue();
    },
    signInWithSocialAccount: (signIn: () => Promise<void>) => void signInWithSocialAccount(signIn),
  };
}
