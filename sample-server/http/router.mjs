/** Creates a response. Handlers can also return a plain object, which is sent with status 200. */
export const reply = (status, body, headers = {}) => ({ [IS_RESPONSE]: true, status, body, headers });

const IS_RESPONSE = Symbol('isResponse');

export const toResponse = (result) => (result?.[IS_RESPONSE] ? result : reply(200, result));

/** Removes leading, trailing and repeated slashes. */
export const normalizePath = (path) => path.split('/').filter(Boolean).join('/');

/**
 * Creates a function that finds the handler of a request. Keys of `table` look like "GET content/v3/mobile/movie/:id".
 * @returns {(method: string, path: string) => { handler: Function, params: Record<string, string> } | undefined}
 */
export function createRouter(table) {
  const routes = Object.entries(table).map(([key, handler]) => {
    const [method, path] = key.split(' ');
    return { method, matchPath: createPathMatcher(path), handler };
  });
  return (method, path) => {
    for (const route of routes) {
      const params = route.method === method && route.matchPath(path);
      if (params) return { handler: route.handler, params };
    }
  };
}

/** Returns a function that finds a path's parameters. ":id" matches one segment, and a final "*" the rest. */
export function createPathMatcher(pattern) {
  const patternSegments = normalizePath(pattern).split('/');
  return (path) => {
    const segments = normalizePath(path).split('/');
    const endsWithWildcard = patternSegments.at(-1) === '*';
    if (
      endsWithWildcard
        ? segments.length < patternSegments.length - 1
        : segments.length !== patternSegments.length
    )
      return undefined;
    const params = {};
    for (const [index, segment] of patternSegments.entries()) {
      if (segment === '*') break;
      if (segment.startsWith(':')) params[segment.slice(1)] = segments[index];
      else if (segment !== segments[index]) return undefined;
    }
    return params;
  };
}
