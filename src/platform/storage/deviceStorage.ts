/** Persistent key-value storage. Operations run in the order in which they are called. */
export type DeviceStorage = {
  get(key: string): Promise<string | null>;
  getMany(keys: readonly string[]): Promise<[key: string, text: string | null][]>;
  set(key: string, text: string): Promise<void>;
  setMany(pairs: readonly (readonly [key: string, text: string])[]): Promise<void>;
  remove(key: string): Promise<void>;
  keys(): Promise<string[]>;
};
