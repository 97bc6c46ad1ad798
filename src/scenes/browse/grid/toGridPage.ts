/** A server's response, as grids need it. Undefined if there is no list in it. */
export const toGridPage = <Entry>(entries?: readonly Entry[], nextPage?: number) =>
  entries && { entries, nextPage };
