import { logIfBug } from '@/utils/caughtErrors';
import { parseClientId } from '@/utils/clientId';
import type { Action } from '../cases';
import type { RootState } from '../rootReducers';
import { optionListRequests } from './optionListRequests';
import { titleActionRequests } from './titleActionRequests';
import { searchRequests } from './searchRequests';
import type { StoreRequest } from './storeRequest';
import { titleRequests } from './titleRequests';

type SettleCallbacks = { resolve?(response: unknown): void; reject?(error: unknown): void };
type RequestAction = { type: string; payload: never } & SettleCallbacks;

const REQUESTS: Record<string, StoreRequest> = {
  ...titleRequests,
  ...titleActionRequests,
  ...searchRequests,
  ...optionListRequests,
};

const isEmpty = (response: unknown) =>
  typeof response === 'object'
    ? Object.keys(response ?? {}).length === 0
    : typeof response !== 'string' || !response;

type Store = { getState(): RootState; dispatch(action: Action): unknown };

async function handleRequest(
  request: StoreRequest,
  { payload, resolve, reject }: RequestAction,
  { getState, dispatch }: Store,
) {
  try {
    const clientId = parseClientId(getState().userProfileReducer.userInfo.userProfileID);
    const response = (await request.send(payload, clientId)) as never;
    if (isEmpty(response)) {
      reject?.(response);
      if (request.failure && request.dispatchesFailureWhenEmpty) dispatch(request.failure);
      return;
    }
    // Don't await anything between these two lines, so that the raw response is in the store before the caller
    // continues. The caller may replace it there.
    resolve?.(request.toResult ? request.toResult(response) : response);
    for (const action of request.success(response, payload)) dispatch(action);
  } catch (error) {
    logIfBug(error);
    reject?.(error);
    if (request.failure) dispatch(request.failure);
  }
}

/** Middleware that handles the request actions of the global store, each independently of the others. */
export const requestMiddleware =
  (store: Store) => (next: (action: unknown) => unknown) => (action: unknown) => {
    const result = next(action);
    const { type, payload } = action as Action & { payload?: SettleCallbacks & { params: unknown } };
    // `resolve` and `reject` may also be in the payload, alongside its `params`.
    const requestAction = payload?.resolve ? { ...payload, payload: payload.params } : action;
    if (Object.hasOwn(REQUESTS, type))
      void handleRequest(REQUESTS[type], requestAction as RequestAction, store);
    return result;
  };
