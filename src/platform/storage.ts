// localStorage answers at once, so a read always sees every write that was issued before it.

export const storage = {
  get: async (key: string): Promise<string | null> => localStorage.getItem(key),
  getMany: async (keys: readonly string[]): Promise<[string, string | null][]> =>
    keys.map((key) => [key, localStorage.getItem(key)]),
  set: async (key: string, text: string): Promise<void> => localStorage.setItem(key, text),
  setMany: async (pairs: readonly (readonly [string, string])[]): Promise<void> =>
    pairs.forEach(([key, text]) => localStorage.setItem(key, text)),
  remove: async (key: string): Promise<void> => localStorage.removeItem(key),
  keys: async (): Promise<string[]> => Object.keys(localStorage),
};
