import { signInWithSheet } from '../browser/signInSheet';
import type { OutsideSignIn } from './outsideSignIn';

/** What the person has not shared with the app is missing. */
export type FacebookProfile = {
  id?: string;
  name?: string;
  email?: string;
  picture?: { data?: { url?: string } };
};

export type FacebookLogin = {
  /** Ends the session that the app still holds, then asks for a new one. "noProfile": granted, but nothing to read. */
  signIn(): Promise<OutsideSignIn<FacebookProfile>>;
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
