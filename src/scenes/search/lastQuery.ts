/** The last typed and spoken text, for events. All search pages share it, and it outlives them. */
export const lastQuery = {
  typed: '',
  /** "" unless the current text was spoken. */
  voice: '',
};
