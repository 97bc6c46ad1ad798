import * as Apple from 'expo-apple-authentication';
import * as SecureStore from 'expo-secure-store';
import type { AppleSignIn } from './appleSignIn';
import { orElse, quietly } from '../quietly';

// Apple ends a session only for a named user, also after the app has been started anew.
const USER_KEY = 'apple-user';

export const appleSignIn: AppleSignIn = {
  isAvailable: () => orElse(() => Apple.isAvailableAsync(), false),
  signIn: async () => {
    try {
      const { user, email, fullName } = await Apple.signInAsync({
        requestedScopes: [Apple.AppleAuthenticationScope.EMAIL, Apple.AppleAuthenticationScope.FULL_NAME],
      });
      await Apple.getCredentialStateAsync(user);
      quietly(() => SecureStore.setItemAsync(USER_KEY, user));
      const { givenName = null, familyName = null } = fullName ?? {};
      return { status: 'signedIn', profile: { user, email, fullName: { givenName, familyName } } };
    } catch (error) {
      const isCancelled = (error as { code?: string } | undefined)?.code === 'ERR_REQUEST_CANCELED';
      return { status: isCancelled ? 'cancelled' : 'failed', error: String(error) };
    }
  },
  signOut: async () => {
    try {
      const user = await SecureStore.getItemAsync(USER_KEY);
      if (!user) return;
      await Apple.signOutAsync({ user });
      await Apple.getCredentialStateAsync(user);
    } catch {
      // The person may keep the Apple session; the app's own one is over in any case.
    }
  },
};
