import { GraphRequest, GraphRequestManager, LoginManager, Profile } from 'react-native-fbsdk-next';
import { logSdkError } from '@/utils/caughtErrors';
import type { FacebookSignIn, FacebookProfile } from './facebookSignIn';
import { platformName } from '../platformName';
import { callSdk } from '../sdkErrors';

const fetchProfile = () =>
  new Promise<FacebookProfile>((resolve, reject) => {
    const request = new GraphRequest(
      '/me?fields=name,email,picture.type(large)',
      undefined,
      (error, profile) => (error ? reject(error) : resolve(profile as FacebookProfile)),
    );
    new GraphRequestManager().addRequest(request).start();
  });

/** If an iPhone user refuses tracking, only the profile that came with the sign-in is available. */
async function fetchProfileWithFallback(): Promise<FacebookProfile> {
  try {
    return await fetchProfile();
  } catch (error) {
    logSdkError(error);
    const savedProfile = platformName() === 'ios' ? await Profile.getCurrentProfile() : null;
    if (!savedProfile?.userID) throw error;
    const { userID: id, name, email, imageURL: url } = savedProfile;
    return {
      id,
      name: name ?? undefined,
      email: email ?? undefined,
      picture: { data: { url: url ?? undefined } },
    };
  }
}

export const facebookSignIn: FacebookSignIn = {
  signIn: async () => {
    try {
      // Sign in on the web, because the Facebook app, if installed, would use its own account without asking the user.
      if (platformName() === 'android') LoginManager.setLoginBehavior('web_only');
      LoginManager.logOut();
      const { isCancelled } = await LoginManager.logInWithPermissions(['public_profile', 'email']);
      if (isCancelled) return { status: 'cancelled', error: 'Login is cancelled' };
    } catch (error) {
      logSdkError(error);
      return { status: 'failed', error: String(error) };
    }
    try {
      return { status: 'signedIn', profile: await fetchProfileWithFallback() };
    } catch (error) {
      logSdkError(error);
      return { status: 'noProfile', error: String(error) };
    }
  },
  signOut: () => callSdk(() => LoginManager.logOut()),
};
