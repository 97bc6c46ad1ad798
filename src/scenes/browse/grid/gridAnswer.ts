/** What a server tells of a list that a grid shows. */
export type GridAnswer<Entry> = {
  entries: readonly Entry[];
  /** What the server says of more entries: 0 when there are none. */
  nextPage?: number;
};

export const gridAnswer = <Entry>(entries?: readonly Entry[], nextPage?: number) =>
  entries && { entries, nextPage };
