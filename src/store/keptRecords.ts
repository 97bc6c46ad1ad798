type Fields = Record<string, unknown>;
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * A record that an earlier run has kept, in today's shape: what it lacks, or holds in another form, is as at a first
 * start. Everything else stays as it was kept.
 */
export function inTodaysShape<Value>(atStart: Value, kept: unknown): Value {
  if (Array.isArray(atStart)) return (Array.isArray(kept) ? kept : atStart) as Value;
  if (!isRecord(atStart)) return (kept ?? atStart) as Value;
  if (!isRecord(kept)) return atStart;
  const known = Object.keys(atStart).map((key) => [key, inTodaysShape(atStart[key], kept[key])]);
  return { ...kept, ...Object.fromEntries(known) };
}

/** What a kept text says, or nothing when it cannot be read. */
export function readKept(text: string | null | undefined): unknown {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}
