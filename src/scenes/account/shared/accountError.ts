import type { SsoHttpResponse, SsoResult } from '@/api/signOnClient';
import { isFinalFailure, getRefusalMessage, getErrorStatus } from '@/api/plainRequest';
import { logIfBug } from '@/utils/caughtErrors';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';

/** Aborts a task of `useAccountTask`. Users see the message or, without one, a generic error. */
export class AccountError extends Error {}

/** The server understood the request, and refused it. */
export class ServerRefusal extends AccountError {}

/** A 500 may be a refusal or a fault. It isn't treated as a refusal, but users see the server's message. */
export function toAccountError(error: unknown): AccountError {
  if (isFinalFailure(error)) return new ServerRefusal(getRefusalMessage(error));
  return new AccountError(getErrorStatus(error) === 500 ? getRefusalMessage(error) : '');
}

/**
 * Returns the response if the sign-on server accepted the request. Otherwise, throws an error with the server's
 * message. `fallbackMessage` is for refusals without one.
 */
export function requireSuccess(
  { data: response, error }: SsoResult,
  fallbackMessage?: string,
): SsoHttpResponse {
  if (response?.data.success) return response;
  if (response?.data.success === false)
    throw new ServerRefusal(response.data.message?.text || fallbackMessage);
  throw toAccountError(error);
}

/** Logs bugs, and returns the message to show to the user. Messages of other errors are written for developers. */
export function getAccountErrorMessage(error: unknown): string {
  logIfBug(error);
  return (error instanceof AccountError && error.message) || SOMETHING_WENT_WRONG;
}
