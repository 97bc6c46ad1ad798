import type { Reply, Requests } from '../askStore';

/** A function that makes a request action. The worker that serves it settles the sender's promise once. */
export const requestCreator =
  <Type extends keyof Requests>(type: Type) =>
  (
    payload: Parameters<Requests[Type]['ask']>[0],
    resolve: (answer: Reply<Requests[Type]>) => void,
    reject: (reason: unknown) => void,
  ) => ({ type, payload, resolve, reject });
