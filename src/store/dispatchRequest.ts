import type { optionListRequests } from './requests/optionListRequests';
import type { titleActionRequests } from './requests/titleActionRequests';
import type { searchRequests } from './requests/searchRequests';
import type { titleRequests } from './requests/titleRequests';
import { store } from './store';

export type Requests = typeof titleRequests &
  typeof titleActionRequests &
  typeof searchRequests &
  typeof optionListRequests;

export type RequestResult<Request> = Request extends { toResult(response: never): infer Result }
  ? Result
  : Request extends { send(...args: never[]): Promise<infer Response> }
    ? NonNullable<Response>
    : never;

/**
 * Dispatches a request action of the global store, and resolves with the response once it's in the store, so that
 * the caller can replace it there. Rejects if the request fails or the response is empty.
 */
export const dispatchRequest = <Type extends keyof Requests>(
  type: Type,
  payload: Parameters<Requests[Type]['send']>[0],
): Promise<RequestResult<Requests[Type]>> =>
  new Promise((resolve, reject) => {
    store.dispatch({ type, payload, resolve, reject } as { type: string });
  });
