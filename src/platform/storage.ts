import { withCleanupWhenFull } from './storage/cleanupWhenFull';

// localStorage is synchronous, so a read always sees all earlier writes.
export const storage = withCleanupWhenFull({
  get: async (key) => localStorage.getItem(key),
  getMany: async (keys) => keys.map((key) => [key, localStorage.getItem(key)]),
  set: async (key, text) => localStorage.setItem(key, text),
  setMany: async (pairs) => pairs.forEach(([key, text]) => localStorage.setItem(key, text)),
  remove: async (key) => localStorage.removeItem(key),
  keys: async () => Object.keys(localStorage),
});
