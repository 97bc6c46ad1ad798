const ONE = /^(movie|show)(_pref)?$/;
const MANY = /^(movie|show)(s|_likes|_dislikes)$/;

/**
 * Rankings, people and stories refer to titles. One that has left the catalogue leaves null in its place, and nothing in
 * a plain list. Handles one field of an answer.
 */
export function withoutLeftTitles(state, field, value) {
  if (typeof value !== 'object' || value === null) return value;
  if (ONE.test(field) && !state.has(value)) return null;
  return Array.isArray(value) && MANY.test(field) ? value.filter(state.has) : value;
}
