/**
 * A back end is a table of routes: "GET v3/mobile/movie/:id" -> handler.
 * A handler returns a plain object, sent with status 200, or the result of `reply`.
 */
export const reply = (status, body, headers = {}) => ({ [REPLY]: true, status, body, headers });

const REPLY = Symbol('reply');

export const asReply = (answer) => (answer?.[REPLY] ? answer : reply(200, answer));

/** Removes extra slashes. Paths mean the same with or without them. */
export const plainPath = (path) => path.split('/').filter(Boolean).join('/');

/** @returns {(method: string, path: string) => { answer: Function, params: Record<string, string> } | undefined} */
export function createRouter(table) {
  const routes = Object.entries(table).map(([key, answer]) => {
    const [method, path] = key.split(' ');
    return { method, matches: pathMatcher(path), answer };
  });
  return (method, path) => {
    for (const route of routes) {
      const params = route.method === method && route.matches(path);
      if (params) return { answer: route.answer, params };
    }
  };
}

/** "movie/:id" matches one segment, and a final "*" everything that follows. */
export function pathMatcher(pattern) {
  const wanted = plainPath(pattern).split('/');
  return (path) => {
    const given = plainPath(path).split('/');
    const open = wanted.at(-1) === '*';
    if (open ? given.length < wanted.length - 1 : given.length !== wanted.length) return undefined;
    const params = {};
    for (const [index, segment] of wanted.entries()) {
      if (segment === '*') break;
      if (segment.startsWith(':')) params[segment.slice(1)] = given[index];
      else if (segment !== given[index]) return undefined;
    }
    return params;
  };
}
