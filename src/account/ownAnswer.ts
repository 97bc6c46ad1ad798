import { noteAsker } from '@/api/authStorage';

/** The answer to a request about a person. Nothing when they have signed out since, or somebody has signed in. */
export async function ownAnswer<Answer>(request: Promise<Answer>): Promise<Answer | undefined> {
  const isStillHere = noteAsker();
  const answer = await request;
  return isStillHere() ? answer : undefined;
}
