/** The last typed and spoken text, mainly for analytics. All search pages share it, and it stays after they close. */
export const lastQuery = {
  typed: '',
  /** Stays the same while the user edits the phrase. Starting a new text clears it. */
  spoken: '',
};
