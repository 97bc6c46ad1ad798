import { GoogleSignin } from '@react-native-google-signin/google-signin';
import { logSdkError } from '@/utils/caughtErrors';
import { config } from '../config';
import type { GoogleSignIn } from './googleSignIn';

let isConfigured = false;

function getConfiguredSdk() {
  if (!isConfigured)
    GoogleSignin.configure({
      scopes: ['email'],
      webClientId: config.GOOGLE_WEBCLIENT_ID,
      offlineAccess: true,
    });
  isConfigured = true;
  return GoogleSignin;
}

export const googleSignIn: GoogleSignIn = {
  signIn: async () => {
    try {
      await getConfiguredSdk().hasPlayServices();
      await getConfiguredSdk().signOut();
      const { type, data } = await getConfiguredSdk().signIn();
      if (type === 'success') return { status: 'signedIn', profile: data.user };
      return { status: 'cancelled', error: 'The person cancelled the sign-in' };
    } catch (error) {
      logSdkError(error);
      return { status: 'failed', error: String(error) };
    }
  },
  signOut: async () => {
    try {
      await getConfiguredSdk().signOut();
      return true;
    } catch (error) {
      logSdkError(error);
      return false;
    }
  },
};
