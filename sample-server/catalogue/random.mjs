/** A seeded random number generator: the same name gives the same numbers, on every machine and every day. */
class Chance {
  #seed = 2166136261;

  constructor(name) {
    for (let at = 0; at < name.length; at += 1) {
      this.#seed = Math.imul(this.#seed ^ name.charCodeAt(at), 16777619);
    }
  }

  /** From 0 up to but not including 1. */
  next() {
    this.#seed = (this.#seed + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.#seed ^ (this.#seed >>> 15), 1 | this.#seed);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  }
  between(low, high) {
    return low + this.next() * (high - low);
  }
  whole(low, high) {
    return Math.floor(this.between(low, high + 1));
  }
  happens(share) {
    return this.next() < share;
  }
  pick(list) {
    return list[Math.floor(this.next() * list.length)];
  }
  some(list, count) {
    const rest = [...list];
    return Array.from(
      { length: Math.min(count, rest.length) },
      () => rest.splice(this.whole(0, rest.length - 1), 1)[0],
    );
  }
}

export const chanceFor = (name) => new Chance(name);

/** Returns an ID in the format of the real servers: 24 hexadecimal digits. */
export function idFor(kind, name) {
  const chance = chanceFor(`${kind}:${name}`);
  const eightDigits = () =>
    Math.floor(chance.next() * 2 ** 32)
      .toString(16)
      .padStart(8, '0');
  return eightDigits() + eightDigits() + eightDigits();
}

export const slug = (name) =>
  name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');

/** Returns the key at the end of an address, such as "5f456c2aff9c" in "raat-pali/5f456c2aff9c". */
export const lastPart = (address) =>
  String(address ?? '')
    .split('/')
    .at(-1);

const DAY = 24 * 60 * 60 * 1000;

/** Returns a "YYYY-MM-DD" date relative to today, so that the catalogue never gets old. */
export const dayFromToday = (days) => new Date(Date.now() + days * DAY).toISOString().slice(0, 10);

/** The same with the time of day, for live events. */
export const hoursFromNow = (hours) => new Date(Date.now() + (hours * DAY) / 24).toISOString();
