import type { SsoAnswer, SsoResult } from '@/api/signOnClient';
import { isRefused, refusalMessage, refusalStatus } from '@/api/plainRequest';
import { noteCaught } from '@/utils/caught';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';

/** Ends a run of `useSignOnRun`. Users see the message or, without one, a generic error. */
export class Refusal extends Error {}

/** The server understood the request, and refused it. */
export class ServerRefusal extends Refusal {}

/** A 500 may be a refusal or a fault. So it doesn't count as a refusal, but users see the server's message. */
export function refusalBy(error: unknown): Refusal {
  if (isRefused(error)) return new ServerRefusal(refusalMessage(error));
  return new Refusal(refusalStatus(error) === 500 ? refusalMessage(error) : '');
}

/**
 * Returns the sign-on service's answer if it has agreed. Otherwise, throws with the service's message, or with `words`
 * if it sends none.
 */
export function agreed({ data: answer, error }: SsoResult, words?: string): SsoAnswer {
  if (answer?.data.success) return answer;
  if (answer?.data.success === false) throw new ServerRefusal(answer.data.message?.text || words);
  throw refusalBy(error);
}

/** Returns the message to show to the user. Messages of other errors are written for developers. */
export function messageOf(error: unknown): string {
  noteCaught(error);
  return (error instanceof Refusal && error.message) || SOMETHING_WENT_WRONG;
}
