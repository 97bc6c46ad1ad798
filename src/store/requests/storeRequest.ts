export type Emitted = { type: string; payload?: unknown };

/** How one request action of the global store is served. */
export type StoreRequest = {
  /** Gets the answer. `clientId` is the signed-in user's, "" for a guest. */
  ask(payload: never, clientId: string): Promise<unknown>;
  /** What the dispatcher's promise gets; the whole answer when absent. */
  reply?(answer: never): unknown;
  success(answer: never, payload: never): Emitted[];
  failure?: Emitted;
  /** An empty answer always rejects the promise; here it also emits the failure. */
  failsWhenEmpty?: boolean;
};
