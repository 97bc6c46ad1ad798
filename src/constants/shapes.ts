// The gate for what comes from outside: answers of servers, kept lists, links, push messages. A shape describes one
// kind of value; behind it, code trusts its types.

import { decodeHTMLEntities } from './entities';
import { readDate } from './readDate';
import { noteRecord, tellUnreadable } from './unreadable';

/**
 * Takes a value from outside and gives it back as its kind is described, or nothing when it is none. Records are put
 * right in place: pass what has just been parsed, not what others already hold.
 */
export type Shape<Value> = {
  (value: unknown): Value | undefined;
  /** Makes the body that stands for "there is none", where a server can say so without one. */
  none?(): unknown;
  /** There is always something. So a plain "no" does not say that there is none. */
  isNeverEmpty?: boolean;
};

/** The type that a shape lets through. */
export type ValueOf<AnyShape> = AnyShape extends Shape<infer Value> ? Value : never;

/** Servers now and then send a number for a text, and the other way round. Plots and articles stay HTML. */
export const text: Shape<string> = (value) =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : undefined;

let isSent = false;

/**
 * Reads what a server has just sent. Only here are names decoded, and kinds, dates and addresses put right: what the
 * device has kept has passed once, and what still looks like an entity there belongs to the name.
 */
export function readSent<Value>(shape: Shape<Value>, value: unknown): Value | undefined {
  isSent = true;
  try {
    return shape(value);
  } finally {
    isSent = false;
    if (__DEV__) tellUnreadable(value);
  }
}

const sentText =
  (putRight: (written: string) => string | undefined): Shape<string> =>
  (value) => {
    const written = text(value);
    return isSent && written !== undefined ? putRight(written) : written;
  };

/** One of the words that name a kind, such as "movie" or "free". Some servers begin it with a capital. */
export const kind = sentText((word) => word.toLowerCase());

const decoded = (written: string) => (written.includes('&') ? decodeHTMLEntities(written) : written);

/** A text without tags that may have lines. Servers write it as HTML now and then: "Don&rsquo;t miss it". */
export const plainText = sentText(decoded);

/** Most names are in one line, and asking first is cheaper than replacing. */
const hasGaps = /[^\S ]| {2}/;

/** A name, a headline or another text in one line. Names copied from a table bring tabs and line breaks along. */
export const label = sentText((written) => {
  const name = decoded(written);
  return (hasGaps.test(name) ? name.replace(/\s+/g, ' ') : name).trim();
});

/** An address on the web. Web sites get on without "https:", and with blanks around it. */
export const webAddress = sentText((written) => {
  const address = written.trim();
  return address.startsWith('//') ? `https:${address}` : address;
});

export function number(value: unknown): number | undefined {
  const amount = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof amount === 'number' && Number.isFinite(amount) ? amount : undefined;
}

/** Kept as a text that every reader of dates understands. One that cannot be read is none. */
export const date = sentText((written) => {
  const read = readDate(written);
  return read && (Math.abs(Number(written)) > 9999 ? read.toISOString() : written);
});

const DAY_OR_MIDNIGHT = /^(\d{4}-\d\d-\d\d)([T ]00:00(:00(\.0+)?)?(Z|[+-]\d\d:?\d\d)?)?$/;

/** Servers in India know midnight by this time when they write it in UTC. */
const INDIAN_MIDNIGHT = /T18:30(:00(\.0+)?)?Z$/;
const INDIAN_TIME = 5.5 * 60 * 60 * 1000;
const asInIndia = (written: string) =>
  INDIAN_MIDNIGHT.test(written) ? new Date(Date.parse(written) + INDIAN_TIME).toISOString() : written;

/** When something ends that somebody has paid for. A day without a time counts to its end, wherever they are. */
export const endDate: Shape<string> = (value) => {
  const written = date(value);
  return written && asInIndia(written).replace(DAY_OR_MIDNIGHT, '$1T23:59:59');
};

const FLAGS = new Map<unknown, boolean>([
  [true, true],
  [1, true],
  ['1', true],
  ['true', true],
  [false, false],
  [0, false],
  ['0', false],
  ['false', false],
]);
export const flag: Shape<boolean> = (value) => FLAGS.get(value);

export const textOrNumber: Shape<string | number> = (value) =>
  typeof value === 'number' ? number(value) : text(value);

/** For fields that nobody reads closely. */
export const anything: Shape<unknown> = (value) => value;

/** For fields in which null says something that their absence does not. */
export const orNull =
  <Value>(shape: Shape<Value>): Shape<Value | null> =>
  (value) =>
    value === null ? null : shape(value);

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function isEmptyRecord(value: unknown): boolean {
  if (!isRecord(value)) return false;
  for (const _name in value) return false;
  return true;
}

/** What is no entry of its kind is left out, and a record that says nothing as well. */
export const listOf =
  <Value>(shape: Shape<Value>): Shape<Value[]> =>
  (value) => {
    if (Array.isArray(value))
      return value.map(shape).filter((entry) => entry !== undefined && !isEmptyRecord(entry)) as Value[];
    if (__DEV__ && isSent) noteRecord(value, ['a list']);
    return undefined;
  };

/** Values of one kind under names that the server chooses. */
export const recordOf =
  <Value>(shape: Shape<Value>): Shape<Record<string, Value>> =>
  (value) =>
    isRecord(value)
      ? (Object.fromEntries(
          Object.entries(value)
            .map(([name, field]) => [name, shape(field)])
            .filter(([, field]) => field !== undefined),
        ) as Record<string, Value>)
      : undefined;

type Fields = Record<string, Shape<unknown>>;

/** `fields` stand beside the shape, so that another kind of record can build on them. */
export type RecordShape<Described extends Fields> = Shape<{
  [Name in keyof Described]?: ValueOf<Described[Name]>;
}> & { fields: Described };

/**
 * A record whose fields may all be missing, except that it needs one of `oneOf` to be anything at all. Fields that are
 * not described stay as they are. Some servers send an `id` alone, which is the `_id` then; where both come and differ,
 * both stay.
 */
export function record<Described extends Fields>(
  fields: Described,
  ...oneOf: (keyof Described)[]
): RecordShape<Described> {
  // There are some hundred kinds of records, and a start meets only a few.
  let shapes: Fields | undefined;
  const shape = ((value: unknown) => {
    if (__DEV__ && isSent) noteRecord(value, Object.keys(fields), oneOf as string[]);
    if (!isRecord(value)) return undefined;
    // Without a prototype, it has no "constructor" either. A map would take longer to ask.
    shapes ??= Object.assign(Object.create(null) as Fields, fields);
    for (const name in value) {
      const shapeOfField = shapes[name];
      if (!shapeOfField) continue;
      const before = value[name];
      const after = shapeOfField(before);
      if (after === undefined) delete value[name];
      else if (after !== before) value[name] = after;
    }
    if (!value._id && value.id && shapes._id) value._id = text(value.id);
    return oneOf.length === 0 || oneOf.some((name) => value[name as string] !== undefined)
      ? value
      : undefined;
  }) as RecordShape<Described>;
  shape.fields = fields;
  return shape;
}
