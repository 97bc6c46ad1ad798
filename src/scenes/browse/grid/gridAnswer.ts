/** What a server tells of a list that a grid shows. */
export const gridAnswer = <Entry>(entries?: readonly Entry[], nextPage?: number) =>
  entries && { entries, nextPage };
