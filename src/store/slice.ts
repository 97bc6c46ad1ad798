import type { GlobalText } from './actionTypes';
import { reducerOf, type Action, type Cases } from './cases';

/** A slice of the global store. `handles` only exists for the compiler, which takes the payload types from it. */
type Slice<State, Table> = ((state: State | undefined, action: Action) => State) & { handles?: Table };

export function slice<State, Table extends Cases<State, GlobalText>>(
  initial: State,
  cases: Table & { [Type in keyof Table]: Type extends GlobalText ? unknown : never },
): Slice<State, Table> {
  const reduce = reducerOf<State>(cases as Cases<State, string>);
  return (state = initial, action) => reduce(state, action);
}
