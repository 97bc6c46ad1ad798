/** Returns one page of a list from the server, or undefined if the response had no list. */
export const toEntryPage = <Entry>(entries?: readonly Entry[], nextPage?: number) =>
  entries && { entries, nextPage };
