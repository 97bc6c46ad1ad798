const SINGLE_TITLE_FIELD = /^(movie|show)(_pref)?$/;
const TITLE_LIST_FIELD = /^(movie|show)(s|_likes|_dislikes)$/;

/**
 * Returns a field of a response without references to removed titles. A single title becomes null, and lists of titles
 * become shorter.
 */
export function omitRemovedTitles(state, field, value) {
  if (typeof value !== 'object' || value === null) return value;
  if (SINGLE_TITLE_FIELD.test(field) && !state.hasTitle(value)) return null;
  return Array.isArray(value) && TITLE_LIST_FIELD.test(field) ? value.filter(state.hasTitle) : value;
}
