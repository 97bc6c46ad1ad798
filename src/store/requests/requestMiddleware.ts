import { logIfBug } from '@/utils/caughtErrors';
import { parseClientId } from '@/utils/clientId';
import type { RootState } from '../rootReducers';
import { catalogueRequests } from './catalogueRequests';
import { reactionRequests } from './reactionRequests';
import { searchRequests } from './searchRequests';
import type { Emitted, StoreRequest } from './storeRequest';
import { titleRequests } from './titleRequests';

type Settle = { resolve?(answer: unknown): void; reject?(reason: unknown): void };
type RequestAction = { type: string; payload: never } & Settle;

const REQUESTS: Record<string, StoreRequest> = {
  ...titleRequests,
  ...reactionRequests,
  ...searchRequests,
  ...catalogueRequests,
};

const isEmpty = (answer: unknown) =>
  typeof answer === 'object' ? Object.keys(answer ?? {}).length === 0 : typeof answer !== 'string' || !answer;

type Store = { getState(): RootState; dispatch(action: Emitted): unknown };

async function handleRequest(
  request: StoreRequest,
  { payload, resolve, reject }: RequestAction,
  { getState, dispatch }: Store,
) {
  try {
    const clientId = parseClientId(getState().userProfileReducer.userInfo.userProfileID);
    const answer = (await request.ask(payload, clientId)) as never;
    if (isEmpty(answer)) {
      reject?.(answer);
      if (request.failure && request.failsWhenEmpty) dispatch(request.failure);
      return;
    }
    // Settle and emit without a pause in between. The caller then continues after the raw answer has reached the
    // slices, so whatever it dispatches itself replaces that.
    resolve?.(request.reply ? request.reply(answer) : answer);
    for (const emitted of request.success(answer, payload)) dispatch(emitted);
  } catch (reason) {
    logIfBug(reason);
    reject?.(reason);
    if (request.failure) dispatch(request.failure);
  }
}

/** Middleware that handles the request actions of the global store, each independently of the others. */
export const requestMiddleware =
  (store: Store) => (next: (action: unknown) => unknown) => (action: unknown) => {
    const result = next(action);
    const { type, payload } = action as Emitted & { payload?: Settle & { params: unknown } };
    // The arguments and the settle functions may also come together in the payload.
    const request = payload?.resolve ? { ...payload, payload: payload.params } : action;
    if (Object.hasOwn(REQUESTS, type)) void handleRequest(REQUESTS[type], request as RequestAction, store);
    return result;
  };
