/** Creates the same random numbers for the same name, on every machine and every day. */
class SeededRandom {
  #seed = 2166136261;

  /** Hashes the name with FNV-1a. */
  constructor(name) {
    for (let index = 0; index < name.length; index += 1) {
      this.#seed = Math.imul(this.#seed ^ name.charCodeAt(index), 16777619);
    }
  }

  /** Returns a number from 0 up to, but not including, 1. The algorithm is Mulberry32. */
  next() {
    this.#seed = (this.#seed + 0x6d2b79f5) | 0;
    let hash = Math.imul(this.#seed ^ (this.#seed >>> 15), 1 | this.#seed);
    hash = (hash + Math.imul(hash ^ (hash >>> 7), 61 | hash)) ^ hash;
    return ((hash ^ (hash >>> 14)) >>> 0) / 4294967296;
  }
  between(min, max) {
    return min + this.next() * (max - min);
  }
  /** Returns an integer from `min` to `max`, including both. */
  integer(min, max) {
    return Math.floor(this.between(min, max + 1));
  }
  boolean(probability) {
    return this.next() < probability;
  }
  pick(list) {
    return list[Math.floor(this.next() * list.length)];
  }
  /** Returns `count` different entries in random order, or all if there are fewer. */
  sample(list, count) {
    const remaining = [...list];
    return Array.from(
      { length: Math.min(count, remaining.length) },
      () => remaining.splice(this.integer(0, remaining.length - 1), 1)[0],
    );
  }
}

export const createRandom = (name) => new SeededRandom(name);

/** Returns an ID in the format of the real servers: 24 hexadecimal digits. */
export function createId(kind, name) {
  const random = createRandom(`${kind}:${name}`);
  const createDigits = () =>
    Math.floor(random.next() * 2 ** 32)
      .toString(16)
      .padStart(8, '0');
  return createDigits() + createDigits() + createDigits();
}
