import type { catalogueRequests } from './requests/catalogueRequests';
import type { reactionRequests } from './requests/reactionRequests';
import type { searchRequests } from './requests/searchRequests';
import type { titleRequests } from './requests/titleRequests';
import { store } from './store';

export type Requests = typeof titleRequests &
  typeof reactionRequests &
  typeof searchRequests &
  typeof catalogueRequests;

export type Reply<Request> = Request extends { reply(answer: never): infer Part }
  ? Part
  : Request extends { ask(...args: never[]): Promise<infer Answer> }
    ? NonNullable<Answer>
    : never;

/**
 * Dispatches a request action of the global store and resolves with its answer. Rejects if the request fails or the
 * answer is empty. Whatever the caller dispatches afterwards replaces what the answer itself has put into the slices.
 */
export const dispatchRequest = <Type extends keyof Requests>(
  type: Type,
  payload: Parameters<Requests[Type]['ask']>[0],
): Promise<Reply<Requests[Type]>> =>
  new Promise((resolve, reject) => {
    store.dispatch({ type, payload, resolve, reject } as { type: string });
  });
