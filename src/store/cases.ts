export type Action = { type: string; payload?: unknown };

/**
 * Reducer functions, keyed by action type. The compiler checks the payload of each dispatched action against the type
 * that its function declares.
 */
export type Cases<State, ActionType extends string> = {
  [Type in ActionType]?: (state: State, payload: never) => State;
};

/** Cases for any state that includes `Part`. They leave the rest of the state unchanged. */
export type SharedCases<Part, ActionType extends string> = {
  [Type in ActionType]?: <State extends Part>(state: State, payload: never) => State;
};

/** Returns a reducer that applies each table's case for an action. If there's none, it returns the state itself. */
export function createReducer<State>(...tables: Cases<State, string>[]) {
  return (state: State, { type, payload }: Action): State =>
    tables.reduce(
      (current, table) => (Object.hasOwn(table, type) ? table[type]!(current, payload as never) : current),
      state,
    );
}

type CaseOf<Tables, Type> = Tables extends unknown
  ? Type extends keyof Tables
    ? Tables[Type]
    : never
  : never;

/** The arguments for dispatching an action: its payload as declared by the cases, or anything if undeclared. */
export type PayloadArgs<Tables, Type> = [CaseOf<Tables, Type>] extends [never]
  ? [payload?: unknown]
  : CaseOf<Tables, Type> extends (state: never, payload: infer Payload) => unknown
    ? undefined extends Payload
      ? [payload?: Payload]
      : unknown extends Payload
        ? [payload?: unknown]
        : [payload: Payload]
    : never;
