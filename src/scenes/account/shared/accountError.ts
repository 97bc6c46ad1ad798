import type { SsoHttpResponse, SsoResult } from '@/api/signOnClient';
import { isFinalFailure, getRefusalMessage, getErrorStatus } from '@/api/httpRequest';
import { logIfBug } from '@/utils/caughtErrors';
import { SOMETHING_WENT_WRONG } from '@/utils/flashMessages';

/** Throw this to abort a task of `useAccountTask`. Users see its message or, if it has none, a generic one. */
export class AccountError extends Error {}

/** The server understood the request, and refused it. */
export class ServerRefusal extends AccountError {}

/**
 * Converts the error of a failed request. A 500 may be a refusal or a fault, so it doesn't become a `ServerRefusal`,
 * but keeps the server's message.
 */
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

/** Returns the message to show, and logs bugs. Only an `AccountError` has a message that is written for users. */
export function getAccountErrorMessage(error: unknown): string {
  logIfBug(error);
  return (error instanceof AccountError && error.message) || SOMETHING_WENT_WRONG;
}
