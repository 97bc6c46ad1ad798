import type { SsoAnswer, SsoResult } from '@/api/signOnClient';
import { isRefused, refusalMessage, refusalStatus } from '@/api/plainRequest';
import { noteCaught } from '@/utils/caught';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';

/** Ends a run. The message is for the person; without one they hear that something went wrong. */
export class Refusal extends Error {}

/** A server has heard what was asked, and has said no. */
export class ServerRefusal extends Refusal {}

/** A 500 can be a "no" or a fault. So nothing follows from it, but people read what the server says. */
export function refusalBy(error: unknown): Refusal {
  if (isRefused(error)) return new ServerRefusal(refusalMessage(error));
  return new Refusal(refusalStatus(error) === 500 ? refusalMessage(error) : '');
}

/**
 * The answer, when the sign-on service has agreed. Otherwise the run ends here, with the service's own words, or with
 * these where it has none.
 */
export function agreed({ data: answer, error }: SsoResult, words?: string): SsoAnswer {
  if (answer?.data.success) return answer;
  if (answer?.data.success === false) throw new ServerRefusal(answer.data.message?.text || words);
  throw refusalBy(error);
}

/** What to tell the person. Other errors are written for developers. */
export function messageOf(error: unknown): string {
  noteCaught(error);
  return (error instanceof Refusal && error.message) || SOMETHING_WENT_WRONG;
}
