import { beforeEach, expect, test, vi } from 'vitest';
import type { PlatformName } from '../platformName';
import { appleSignIn } from './appleSignIn.native';
import { facebookSignIn } from './facebookSignIn.native';
import { googleSignIn } from './googleSignIn.native';

const phone = vi.hoisted(() => ({ platform: 'ios' as PlatformName }));
vi.mock('../platformName', () => ({ platformName: () => phone.platform }));

const google = vi.hoisted(() => ({
  configure: vi.fn(),
  hasPlayServices: vi.fn(async () => true),
  signOut: vi.fn(async () => null),
  signIn: vi.fn(),
}));
vi.mock('@react-native-google-signin/google-signin', () => ({ GoogleSignin: google }));

const apple = vi.hoisted(() => ({
  AppleAuthenticationScope: { FULL_NAME: 0, EMAIL: 1 },
  signInAsync: vi.fn(),
}));
vi.mock('expo-apple-authentication', () => apple);

const facebook = vi.hoisted(() => ({
  logIn: vi.fn(),
  /** The response to the profile request: an error or a record. */
  profileResponse: [undefined, undefined] as [error?: object, result?: object],
  savedProfile: null as object | null,
}));
vi.mock('react-native-fbsdk-next', () => ({
  LoginManager: { setLoginBehavior: vi.fn(), logOut: vi.fn(), logInWithPermissions: facebook.logIn },
  Profile: { getCurrentProfile: async () => facebook.savedProfile },
  GraphRequest: class {
    constructor(
      _path: string,
      _config: unknown,
      readonly callback: (...response: typeof facebook.profileResponse) => void,
    ) {}
  },
  GraphRequestManager: class {
    requests: { callback: (...response: typeof facebook.profileResponse) => void }[] = [];
    addRequest(request: (typeof this.requests)[0]) {
      this.requests.push(request);
      return this;
    }
    start() {
      this.requests.forEach(({ callback }) => callback(...facebook.profileResponse));
    }
  },
}));

beforeEach(() => {
  phone.platform = 'ios';
  facebook.logIn.mockResolvedValue({ isCancelled: false });
});

test('lets the user choose a Google account each time', async () => {
  const user = { id: '1', email: 'a@b.example', name: null, photo: null };
  google.signIn.mockResolvedValueOnce({ type: 'success', data: { user, idToken: 'secret' } });
  expect(await googleSignIn.signIn()).toEqual({ status: 'signedIn', profile: user });
  expect(google.signOut).toHaveBeenCalledBefore(google.signIn);
});

test('returns "cancelled" if the user cancels Google sign-in', async () => {
  google.signIn.mockResolvedValueOnce({ type: 'cancelled', data: null });
  expect(await googleSignIn.signIn()).toMatchObject({ status: 'cancelled' });
});

test('returns the Apple profile without its tokens', async () => {
  const profile = { user: '7', email: 'a@b.example', fullName: { givenName: 'Asha', familyName: null } };
  apple.signInAsync.mockResolvedValueOnce({ ...profile, identityToken: 'secret' });
  expect(await appleSignIn.signIn()).toEqual({ status: 'signedIn', profile });
});

test.each([
  ['cancelled', 'closes the sheet', 'ERR_REQUEST_CANCELED'],
  ['failed', 'has no Apple account on the phone', 'ERR_REQUEST_UNKNOWN'],
])('returns "%s" from Apple sign-in if the user %s', async (status, _case, code) => {
  apple.signInAsync.mockRejectedValueOnce(Object.assign(new Error('no'), { code }));
  expect(await appleSignIn.signIn()).toMatchObject({ status });
});

test('signs in with Facebook', async () => {
  facebook.profileResponse = [undefined, { id: '7', name: 'Ravi' }];
  expect(await facebookSignIn.signIn()).toEqual({ status: 'signedIn', profile: { id: '7', name: 'Ravi' } });
});

test('returns "cancelled" if the user cancels Facebook sign-in', async () => {
  facebook.logIn.mockResolvedValueOnce({ isCancelled: true, grantedPermissions: null });
  expect(await facebookSignIn.signIn()).toMatchObject({ status: 'cancelled' });
});

test('falls back to the saved Facebook profile only on iPhones', async () => {
  facebook.profileResponse = [{ code: 190, message: 'Invalid token' }];
  facebook.savedProfile = { userID: '7', name: 'Ravi', email: null, imageURL: 'https://a.example/7.jpg' };
  const profile = { id: '7', name: 'Ravi', picture: { data: { url: 'https://a.example/7.jpg' } } };
  expect(await facebookSignIn.signIn()).toEqual({ status: 'signedIn', profile });

  phone.platform = 'android';
  expect(await facebookSignIn.signIn()).toMatchObject({ status: 'noProfile' });
});
