import { signInWithSheet } from '../browser/signInSheet';
import type { SocialSignInResult } from './socialSignIn';
import { platformName } from '../platformName';

/** Apple only provides the email address and name when a user signs in to the app for the first time. */
export type AppleProfile = {
  /** Apple's ID for the user. */
  user: string;
  email: string | null;
  fullName: { givenName: string | null; familyName: string | null };
};

export type AppleSignIn = {
  isAvailable(): Promise<boolean>;
  signIn(): Promise<SocialSignInResult<AppleProfile>>;
};

export const appleSignIn: AppleSignIn = {
  isAvailable: async () => platformName() === 'ios',
  signIn: () =>
    signInWithSheet('Apple', ({ id, name, email }) => {
      const [givenName, familyName] = name.split(' ');
      return { user: `000123.${id}`, email, fullName: { givenName, familyName } };
    }),
};
