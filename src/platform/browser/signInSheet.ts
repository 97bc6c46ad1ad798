import type { SocialSignInResult } from '../signIn/socialSignIn';
import { showSheet } from './sheet';

type SampleUser = { id: string; name: string; email: string };

const SAMPLE_USERS: SampleUser[] = [
  { id: '104857600000000000001', name: 'Meera Kulkarni', email: 'meera.kulkarni@example.com' },
  { id: '104857600000000000002', name: 'Arjun Nair', email: 'arjun.nair@example.com' },
  { id: '104857600000000000003', name: 'Zoya Khan', email: 'zoya.khan@example.com' },
];

/** Shows the account chooser of a sign-in SDK, with made-up accounts. */
export function signInWithSheet<Profile>(
  providerName: string,
  toProfile: (user: SampleUser) => Profile,
  extraOutcomes: { text: string; value: SocialSignInResult<Profile> }[] = [],
): Promise<SocialSignInResult<Profile>> {
  return showSheet<SocialSignInResult<Profile>>({
    title: `Sign in with ${providerName}`,
    message: 'Choose an account to continue to Strimzo',
    choices: [
      ...SAMPLE_USERS.map((user) => ({
        text: user.name,
        detail: user.email,
        value: { status: 'signedIn' as const, profile: toProfile(user) },
      })),
      ...extraOutcomes.map((outcome) => ({ ...outcome, variant: 'quiet' as const })),
      {
        text: 'Make it fail',
        variant: 'quiet',
        value: { status: 'failed', error: `${providerName} cannot be reached` },
      },
      {
        text: 'Cancel',
        variant: 'quiet',
        value: { status: 'cancelled', error: 'The person cancelled the sign-in' },
      },
    ],
  });
}
