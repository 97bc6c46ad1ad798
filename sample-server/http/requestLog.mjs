import { pathMatcher } from './router.mjs';

const LONGEST = 5000;

/** Logs requests in order of arrival, for tests to read. */
export function createRequestLog() {
  let entries = [];
  let count = 0;
  return {
    add(request) {
      const entry = { id: ++count, time: Date.now(), ...request };
      entries.push(entry);
      if (entries.length > LONGEST) entries = entries.slice(-LONGEST / 2);
      return entry;
    },
    list: ({ method, path, after = 0, unknown } = {}) =>
      entries.filter(
        (entry) =>
          entry.id > Number(after) &&
          (!method || entry.method === method) &&
          (!path || pathMatcher(path)(entry.path)) &&
          (!unknown || entry.unknown),
      ),
    clear() {
      entries = [];
    },
  };
}
