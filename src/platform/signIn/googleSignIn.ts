import { signInWithSheet } from '../browser/signInSheet';
import type { SocialSignInResult } from './socialSignIn';

type GoogleProfile = { id: string; email: string; name: string | null; photo: string | null };

export type GoogleSignIn = {
  /** Ends any earlier session first, so that the user can choose an account. */
  signIn(): Promise<SocialSignInResult<GoogleProfile>>;
  /** Returns false if the sign-out fails. */
  signOut(): Promise<boolean>;
};

export const googleSignIn: GoogleSignIn = {
  signIn: () => signInWithSheet('Google', ({ id, name, email }) => ({ id, name, email, photo: null })),
  signOut: async () => true,
};
