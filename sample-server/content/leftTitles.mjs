const ONE = /^(movie|show)(_pref)?$/;
const MANY = /^(movie|show)(s|_likes|_dislikes)$/;

/**
 * Rankings, people and stories refer to titles. If a title has left the catalogue, the reference becomes null, or is
 * dropped from a plain list. Handles one field of a response.
 */
export function withoutLeftTitles(state, field, value) {
  if (typeof value !== 'object' || value === null) return value;
  if (ONE.test(field) && !state.has(value)) return null;
  return Array.isArray(value) && MANY.test(field) ? value.filter(state.has) : value;
}
