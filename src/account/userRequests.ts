import { createSameUserCheck } from '@/api/authStorage';
import { currentClientId } from './currentUser';

/** Resolves with the answer, or with undefined if a user has signed in or out in the meantime. */
export async function unlessUserChanged<Answer>(request: Promise<Answer>): Promise<Answer | undefined> {
  const isStillHere = createSameUserCheck();
  const answer = await request;
  return isStillHere() ? answer : undefined;
}

/** Lets concurrent callers share one request. If the user has changed since, the next call sends a new one. */
export function shareRequest<Answer, Question extends unknown[] = []>(
  ask: (...question: Question) => Promise<Answer>,
): (...question: Question) => Promise<Answer> {
  let running: { isStillHere: () => boolean; answer: Promise<Answer> } | undefined;
  return (...question) => {
    if (running?.isStillHere()) return running.answer;
    const isOfAsker = createSameUserCheck();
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
