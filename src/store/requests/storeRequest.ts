export type Emitted = { type: string; payload?: unknown };

/** How a request action of the global store is handled. */
export type StoreRequest = {
  /** Sends the request. `clientId` is that of the signed-in user, or "" for a guest. */
  ask(payload: never, clientId: string): Promise<unknown>;
  /** What the caller's promise resolves with. Defaults to the whole answer. */
  reply?(answer: never): unknown;
  success(answer: never, payload: never): Emitted[];
  failure?: Emitted;
  /** An empty answer always rejects the promise. With this, it also dispatches `failure`. */
  failsWhenEmpty?: boolean;
};
