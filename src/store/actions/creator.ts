import type { GlobalText } from '../actionTypes';
import type { PayloadArgs } from '../cases';
import type { GlobalCases } from '../rootReducers';

/** A function that makes the event with its payload. */
export const creator =
  <Type extends GlobalText>(type: Type) =>
  (...[payload]: PayloadArgs<GlobalCases, Type>) => ({ type, payload });
