import * as Apple from 'expo-apple-authentication';
import { logSdkError } from '@/utils/caughtErrors';
import type { AppleSignIn } from './appleSignIn';
import { withFallback } from '../sdkErrors';

export const appleSignIn: AppleSignIn = {
  isAvailable: () => withFallback(() => Apple.isAvailableAsync(), false),
  signIn: async () => {
    try {
      const { user, email, fullName } = await Apple.signInAsync({
        requestedScopes: [Apple.AppleAuthenticationScope.EMAIL, Apple.AppleAuthenticationScope.FULL_NAME],
      });
      const { givenName = null, familyName = null } = fullName ?? {};
      return { status: 'signedIn', profile: { user, email, fullName: { givenName, familyName } } };
    } catch (error) {
      const isCancelled = (error as { code?: string } | undefined)?.code === 'ERR_REQUEST_CANCELED';
      if (!isCancelled) logSdkError(error);
      return { status: isCancelled ? 'cancelled' : 'failed', error: String(error) };
    }
  },
};
