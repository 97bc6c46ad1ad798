import { noteAsker } from '@/api/authStorage';
import { currentClientId } from './currentUser';

/** The answer to a request about a person. Nothing when they have signed out since, or somebody has signed in. */
export async function ownAnswer<Answer>(request: Promise<Answer>): Promise<Answer | undefined> {
  const isStillHere = noteAsker();
  const answer = await request;
  return isStillHere() ? answer : undefined;
}

/** Makes one request serve all who wait for it. Whoever has come since asks anew. */
export function askedOnce<Answer, Question extends unknown[] = []>(
  ask: (...question: Question) => Promise<Answer>,
): (...question: Question) => Promise<Answer> {
  let running: { isStillHere: () => boolean; answer: Promise<Answer> } | undefined;
  return (...question) => {
    if (running?.isStillHere()) return running.answer;
    const isOfAsker = noteAsker();
    const account = currentClientId();
    const isStillHere = () => isOfAsker() && account === currentClientId();
    const request = { isStillHere, answer: ask(...question) };
    running = request;
    const end = () => {
      if (running === request) running = undefined;
    };
    request.answer.then(end, end);
    return request.answer;
  };
}
