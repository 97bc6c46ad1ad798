import { signInWithSheet } from '../browser/signInSheet';
import type { SocialSignIn } from './socialSignIn';

/** Fields that the user hasn't shared with the app are missing. */
export type FacebookProfile = {
  id?: string;
  name?: string;
  email?: string;
  picture?: { data?: { url?: string } };
};

export type FacebookLogin = {
  /**
   * Ends any earlier session, then asks for a new one. "noProfile": the user agreed, but their profile can't be read.
   */
  signIn(): Promise<SocialSignIn<FacebookProfile>>;
  signOut(): void;
};

export const facebookLogin: FacebookLogin = {
  signIn: () =>
    signInWithSheet<FacebookProfile>('Facebook', ({ id, name, email }) => ({ id, name, email }), [
      {
        text: 'Sign in without an e-mail address',
        answer: { status: 'signedIn', profile: { id: '7', name: 'Ravi Menon' } },
      },
      {
        text: 'Sign in, but hide the profile',
        answer: { status: 'noProfile', error: 'The profile cannot be read' },
      },
    ]),
  signOut: () => {},
};
