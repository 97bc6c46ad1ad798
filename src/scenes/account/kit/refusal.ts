import type { SsoAnswer, SsoResult } from '@/api/signOnClient';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';

/** Ends a run. The message is for the person; without one they hear that something went wrong. */
export class Refusal extends Error {}

/** A server has heard what was asked, and has said no. */
export class ServerRefusal extends Refusal {}

/**
 * The answer, when the sign-on service has agreed. Otherwise the run ends here, with the service's own words, or with
 * these where it has none.
 */
export function agreed({ data: answer }: SsoResult, words?: string): SsoAnswer {
  if (answer?.data.success) return answer;
  if (answer?.data.success === false) throw new ServerRefusal(answer.data.message?.text || words);
  throw new Refusal();
}

/** What to tell the person. Other errors are written for developers. */
export const messageOf = (error: unknown): string =>
  (error instanceof Refusal && error.message) || SOMETHING_WENT_WRONG;
