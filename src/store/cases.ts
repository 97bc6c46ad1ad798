export type Action = { type: string; payload?: unknown };

/** What each event does to a state. Payload types are declared here, and callers are checked against them. */
export type Cases<State, Text extends string> = {
  [Type in Text]?: (state: State, payload: never) => State;
};

/** Cases for any state that includes this part. They leave the rest unchanged. */
export type PartCases<Part, Text extends string> = {
  [Type in Text]?: <State extends Part>(state: State, payload: never) => State;
};

/** Runs an event through every table that has a case for it. Without one, returns the same state object. */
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

/** The arguments for dispatching an event: its payload as declared by the cases, or anything if undeclared. */
export type PayloadArgs<Tables, Type> = [CaseOf<Tables, Type>] extends [never]
  ? [payload?: unknown]
  : CaseOf<Tables, Type> extends (state: never, payload: infer Payload) => unknown
    ? undefined extends Payload
      ? [payload?: Payload]
      : unknown extends Payload
        ? [payload?: unknown]
        : [payload: Payload]
    : never;
