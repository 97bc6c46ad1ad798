import type { GlobalActionType } from './actionTypes';
import { createReducer, type Action, type Cases } from './cases';

/** A slice of the global store. `caseTable` only exists for the compiler, which takes the payload types from it. */
type Slice<State, Table> = ((state: State | undefined, action: Action) => State) & { caseTable?: Table };

export function createSlice<State, Table extends Cases<State, GlobalActionType>>(
  initial: State,
  // The second type rejects cases for unknown action types.
  cases: Table & { [Type in keyof Table]: Type extends GlobalActionType ? unknown : never },
): Slice<State, Table> {
  const reduce = createReducer<State>(cases as Cases<State, string>);
  return (state = initial, action) => reduce(state, action);
}
