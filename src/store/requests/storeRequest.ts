import type { Action } from '../cases';

/** How the middleware handles a request action of the global store. */
export type StoreRequest = {
  /** Sends the request. `clientId` is "" for guests, unless a checkout has created an account for them. */
  send(payload: never, clientId: string): Promise<unknown>;
  /** Returns what the caller's promise resolves with. By default, that's the whole response. */
  toResult?(response: never): unknown;
  /** The actions to dispatch with the response. */
  success(response: never, payload: never): Action[];
  failure?: Action;
  /** Whether an empty response also dispatches `failure`. The caller's promise rejects either way. */
  dispatchesFailureWhenEmpty?: boolean;
};
