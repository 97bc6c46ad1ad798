export type Action = { type: string; payload?: unknown };

/** What each event does to a state. The payload's type stands at the case and is what senders are held to. */
export type Cases<State, Text extends string> = {
  [Type in Text]?: (state: State, payload: never) => State;
};

/** Cases for every state that has this part. They leave the rest of it as it is. */
export type PartCases<Part, Text extends string> = {
  [Type in Text]?: <State extends Part>(state: State, payload: never) => State;
};

/** Runs the event through every table that has a case for it; without one, the very same state comes back. */
export function reducerOf<State>(...tables: Cases<State, string>[]) {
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

/** The arguments that go with an event: its payload as the cases declare it, or nothing in particular. */
export type PayloadArgs<Tables, Type> = [CaseOf<Tables, Type>] extends [never]
  ? [payload?: unknown]
  : CaseOf<Tables, Type> extends (state: never, payload: infer Payload) => unknown
    ? undefined extends Payload
      ? [payload?: Payload]
      : unknown extends Payload
        ? [payload?: unknown]
        : [payload: Payload]
    : never;
