import { createSameUserCheck } from '@/api/authStorage';
import { getCurrentClientId } from './currentUser';

/** Resolves with the request's result, or with undefined if a user signs in or out before it arrives. */
export async function unlessUserChanged<Result>(request: Promise<Result>): Promise<Result | undefined> {
  const isSameUser = createSameUserCheck();
  const result = await request;
  return isSameUser() ? result : undefined;
}

/**
 * Lets concurrent callers share one request, with the first caller's arguments. If the user has changed since, the next
 * call sends a new one.
 */
export function dedupeRequests<Result, Args extends unknown[] = []>(
  sendRequest: (...args: Args) => Promise<Result>,
): (...args: Args) => Promise<Result> {
  let pendingRequest: { isSameUser: () => boolean; result: Promise<Result> } | undefined;
  return (...args) => {
    if (pendingRequest?.isSameUser()) return pendingRequest.result;
    // A guest who buys in the App Store gets an account without signing in, so compare the client ID, too.
    const isSameSession = createSameUserCheck();
    const clientId = getCurrentClientId();
    const isSameUser = () => isSameSession() && clientId === getCurrentClientId();
    const request = { isSameUser, result: sendRequest(...args) };
    pendingRequest = request;
    const clear = () => {
      if (pendingRequest === request) pendingRequest = undefined;
    };
    request.result.then(clear, clear);
    return request.result;
  };
}
