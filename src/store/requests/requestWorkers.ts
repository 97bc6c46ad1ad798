import { call, put, select, spawn, take } from 'redux-saga/effects';
import { clientIdText } from '@/utils/clientId';
import { catalogueRequests } from './catalogueRequests';
import { reactionRequests } from './reactionRequests';
import { searchRequests } from './searchRequests';
import type { Emitted, StoreRequest } from './storeRequest';
import { titleRequests } from './titleRequests';

type Settle = { resolve?(answer: unknown): void; reject?(reason: unknown): void };
type RequestAction = Emitted & Settle;

const REQUESTS: Record<string, StoreRequest> = {
  ...titleRequests,
  ...reactionRequests,
  ...searchRequests,
  ...catalogueRequests,
};

const isEmpty = (answer: unknown) =>
  typeof answer === 'object' ? Object.keys(answer ?? {}).length === 0 : typeof answer !== 'string' || !answer;

type UserState = { userProfileReducer?: { userInfo?: { userProfileID?: string } } };
const selectClientId = (state: UserState) => clientIdText(state.userProfileReducer?.userInfo?.userProfileID);

/** Some dispatchers put the arguments and the settle functions together into the payload. */
function unpacked(action: RequestAction): Settle & { payload: never } {
  const nested = action.payload as (Settle & { params?: unknown }) | undefined;
  const { resolve, reject, params } = nested?.resolve ? nested : { ...action, params: action.payload };
  return { resolve, reject, payload: params as never };
}

function* serve(request: StoreRequest, action: RequestAction) {
  const { payload, resolve, reject } = unpacked(action);
  try {
    const clientId: string = yield select(selectClientId);
    const answer = (yield call(request.ask, payload, clientId)) as never;
    if (isEmpty(answer)) {
      reject?.(answer);
      if (request.failure && request.failsWhenEmpty) yield put(request.failure);
      return;
    }
    // Settle and emit without a pause between them: the dispatcher then wakes up after the raw answer has
    // reached the slices, and what it makes of the answer and dispatches itself stands.
    resolve?.(request.reply ? request.reply(answer) : answer);
    for (const emitted of request.success(answer, payload)) yield put(emitted);
  } catch (reason) {
    reject?.(reason);
    if (request.failure) yield put(request.failure);
  }
}

/** Serves every request action of the global store, each in a run of its own that can disturb no other. */
export function* requestWorkers() {
  while (true) {
    const action: RequestAction = yield take(Object.keys(REQUESTS));
    yield spawn(serve, REQUESTS[action.type], action);
  }
}
