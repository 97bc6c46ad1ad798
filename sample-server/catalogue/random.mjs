/** Chance that always falls the same way: equal names give equal numbers, on every machine and every day. */
export function chanceFor(name) {
  let seed = 2166136261;
  for (const character of String(name)) seed = Math.imul(seed ^ character.codePointAt(0), 16777619);

  const next = () => {
    seed = (seed + 0x6d2b79f5) | 0;
    let mixed = Math.imul(seed ^ (seed >>> 15), 1 | seed);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
  const between = (low, high) => low + next() * (high - low);
  const whole = (low, high) => Math.floor(between(low, high + 1));
  const pick = (list) => list[Math.floor(next() * list.length)];
  const some = (list, count) => {
    const rest = [...list];
    return Array.from(
      { length: Math.min(count, rest.length) },
      () => rest.splice(whole(0, rest.length - 1), 1)[0],
    );
  };
  return { next, between, whole, pick, some, happens: (share) => next() < share };
}

/** An id as the real servers write them: 24 hexadecimal digits. */
export function idFor(kind, name) {
  const chance = chanceFor(`${kind}:${name}`);
  return Array.from({ length: 24 }, () => chance.whole(0, 15).toString(16)).join('');
}

export const slug = (name) =>
  name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');

const DAY = 24 * 60 * 60 * 1000;

/** "YYYY-MM-DD", counted from today so that the catalogue never grows old. */
export const dayFromToday = (days) => new Date(Date.now() + days * DAY).toISOString().slice(0, 10);
