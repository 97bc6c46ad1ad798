/** Splits a comma-separated list of names or IDs, and converts it to lower case. */
export const parseLowerCaseList = (text) =>
  (text ?? '')
    .split(',')
    .map((entry) => entry.trim().toLowerCase())
    .filter(Boolean);
