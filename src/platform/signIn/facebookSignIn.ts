import { signInWithSheet } from '../browser/signInSheet';
import type { SocialSignInResult } from './socialSignIn';

/** Fields that the user doesn't share with the app are missing. */
export type FacebookProfile = {
  id?: string;
  name?: string;
  email?: string;
  picture?: { data?: { url?: string } };
};

export type FacebookSignIn = {
  /** Ends any earlier session first. "noProfile" means that the user has signed in, but their profile can't be read. */
  signIn(): Promise<SocialSignInResult<FacebookProfile>>;
  signOut(): void;
};

export const facebookSignIn: FacebookSignIn = {
  signIn: () =>
    signInWithSheet<FacebookProfile>('Facebook', ({ id, name, email }) => ({ id, name, email }), [
      {
        text: 'Sign in without an email address',
        value: { status: 'signedIn', profile: { id: '7', name: 'Ravi Menon' } },
      },
      {
        text: 'Sign in, but hide the profile',
        value: { status: 'noProfile', error: 'The profile cannot be read' },
      },
    ]),
  signOut: () => {},
};
