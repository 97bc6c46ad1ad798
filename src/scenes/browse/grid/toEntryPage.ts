/** Returns a page of a server's list, or undefined if the response had no list. */
export const toEntryPage = <Entry>(entries?: readonly Entry[], nextPage?: number) =>
  entries && { entries, nextPage };
