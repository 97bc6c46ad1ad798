/** What was typed and said last, for events. All search pages share it, and it outlives them. */
export const lastQuery = {
  typed: '',
  /** "" unless the present text was spoken. */
  voice: '',
};
