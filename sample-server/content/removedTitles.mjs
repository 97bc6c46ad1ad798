const SINGLE_TITLE_FIELD = /^(movie|show)(_pref)?$/;
const TITLE_LIST_FIELD = /^(movie|show)(s|_likes|_dislikes)$/;

/** Returns the value of a response field without removed titles: they become null, or are left out of their list. */
export function omitRemovedTitles(state, field, value) {
  if (typeof value !== 'object' || value === null) return value;
  if (SINGLE_TITLE_FIELD.test(field) && !state.hasTitle(value)) return null;
  return Array.isArray(value) && TITLE_LIST_FIELD.test(field) ? value.filter(state.hasTitle) : value;
}
