import type { SocialSignIn } from '../signIn/socialSignIn';
import { showSheet } from './sheet';

type SampleUser = { id: string; name: string; email: string };

const SAMPLE_USERS: SampleUser[] = [
  { id: '104857600000000000001', name: 'Meera Kulkarni', email: 'meera.kulkarni@example.com' },
  { id: '104857600000000000002', name: 'Arjun Nair', email: 'arjun.nair@example.com' },
  { id: '104857600000000000003', name: 'Zoya Khan', email: 'zoya.khan@example.com' },
];

/** The account chooser of a sign-in SDK, with made-up accounts. */
export function signInWithSheet<Profile>(
  service: string,
  profileOf: (person: SampleUser) => Profile,
  furtherOutcomes: { text: string; answer: SocialSignIn<Profile> }[] = [],
): Promise<SocialSignIn<Profile>> {
  return showSheet<SocialSignIn<Profile>>({
    title: `Sign in with ${service}`,
    message: 'Choose an account to continue to Strimzo',
    choices: [
      ...SAMPLE_USERS.map((person) => ({
        text: person.name,
        detail: person.email,
        answer: { status: 'signedIn' as const, profile: profileOf(person) },
      })),
      ...furtherOutcomes.map((outcome) => ({ ...outcome, look: 'quiet' as const })),
      {
        text: 'Make it fail',
        look: 'quiet',
        answer: { status: 'failed', error: `${service} cannot be reached` },
      },
      {
        text: 'Cancel',
        look: 'quiet',
        answer: { status: 'cancelled', error: 'The person cancelled the sign-in' },
      },
    ],
  });
}
