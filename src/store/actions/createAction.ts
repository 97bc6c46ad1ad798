import type { GlobalActionType } from '../actionTypes';
import type { PayloadArgs } from '../cases';
import type { GlobalCases } from '../rootReducers';

export const createAction =
  <Type extends GlobalActionType>(type: Type) =>
  (...[payload]: PayloadArgs<GlobalCases, Type>) => ({ type, payload });
