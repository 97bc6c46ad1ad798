/** The last typed and spoken text, mainly for analytics. All search pages share it, and it stays after they close. */
export const lastQuery = {
  typed: '',
  /** The phrase as it was recognised, even if the user has edited the text since. Starting a new query clears it. */
  spoken: '',
};
