import type { SsoAnswer, SsoResult } from '@/api/signOnClient';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';

/** Ends a run. The message is for the person; without one they hear that something went wrong. */
export class Refusal extends Error {}

/** The answer, when the sign-on service has agreed. Otherwise the run ends here, with the service's own words. */
export function agreed({ data: answer }: SsoResult): SsoAnswer {
  if (answer?.data.success) return answer;
  throw new Refusal(answer?.data.message?.text);
}

/** What to tell the person. Other errors are written for developers. */
export const messageOf = (error: unknown): string =>
  (error instanceof Refusal && error.message) || SOMETHING_WENT_WRONG;
