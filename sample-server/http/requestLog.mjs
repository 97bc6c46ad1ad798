import { createPathMatcher } from './router.mjs';

const MAX_ENTRIES = 5000;

/** Keeps the latest requests, oldest first, so that tests can check them. */
export function createRequestLog() {
  let entries = [];
  let lastId = 0;
  return {
    add(request) {
      const entry = { id: ++lastId, time: Date.now(), ...request };
      entries.push(entry);
      if (entries.length > MAX_ENTRIES) entries = entries.slice(-MAX_ENTRIES / 2);
      return entry;
    },
    /** `after` is the ID of the last entry to skip. */
    list: ({ method, path, after = 0, unknown } = {}) =>
      entries.filter(
        (entry) =>
          entry.id > Number(after) &&
          (!method || entry.method === method) &&
          (!path || createPathMatcher(path)(entry.path)) &&
          (!unknown || entry.unknown),
      ),
    clear() {
      entries = [];
    },
  };
}
