// Checks everything that comes from outside: server responses, stored lists, links, push messages. A shape describes
// one kind of value. Behind it, code can trust its types.

import { decodeHTMLEntities } from './entities';
import { parseDate } from './parseDate';
import { trackRecord, warnIfUnreadable } from './unreadable';

/**
 * Returns a value from outside in the form described, or undefined if it's something else. Records are corrected in
 * place, so pass only what was just parsed, not what other code already holds.
 */
export type Shape<Value> = {
  (value: unknown): Value | undefined;
  /** Creates the body that stands for "there is none", for servers that say so without a body. */
  none?(): unknown;
  /** There are always entries, so a `AMBIGUOUS_REFUSAL` doesn't mean that there are none. */
  isNeverEmpty?: boolean;
};

/** The type that a shape returns. */
export type ValueOf<AnyShape> = AnyShape extends Shape<infer Value> ? Value : never;

/** Servers sometimes send a number for a text, and vice versa. Synopses and articles stay HTML. */
export const text: Shape<string> = (value) =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : undefined;

let isFromServer = false;

/**
 * Reads what a server has just sent. Only then are names decoded, and kinds, dates and URLs corrected. Stored values
 * have already been through this, and whatever still looks like an entity there is part of the name.
 */
export function parseFromServer<Value>(shape: Shape<Value>, value: unknown): Value | undefined {
  isFromServer = true;
  try {
    return shape(value);
  } finally {
    isFromServer = false;
    if (__DEV__) warnIfUnreadable(value);
  }
}

const serverText =
  (putRight: (written: string) => string | undefined): Shape<string> =>
  (value) => {
    const written = text(value);
    return isFromServer && written !== undefined ? putRight(written) : written;
  };

/** A word that names a kind, such as "movie" or "free". Some servers capitalise it. */
export const kind = serverText((word) => word.toLowerCase());

const decoded = (written: string) => (written.includes('&') ? decodeHTMLEntities(written) : written);

/** Text without tags that may have several lines. Servers sometimes send HTML entities: "Don&rsquo;t miss it". */
export const plainText = serverText(decoded);

/** Most names are fine, and this check is cheaper than replacing. */
const hasGaps = /[^\S ]| {2}/;

/** A name, headline or other single line of text. Names copied from a table bring tabs and line breaks. */
export const label = serverText((written) => {
  const name = decoded(written);
  return (hasGaps.test(name) ? name.replace(/\s+/g, ' ') : name).trim();
});

/** A web URL. Some come without "https:", or with spaces around them. */
export const webUrl = serverText((written) => {
  const address = written.trim();
  return address.startsWith('//') ? `https:${address}` : address;
});

export function number(value: unknown): number | undefined {
  const amount = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof amount === 'number' && Number.isFinite(amount) ? amount : undefined;
}

/** A text that all date functions understand. Undefined if it can't be read. */
export const date = serverText((written) => {
  const read = parseDate(written);
  return read && (Math.abs(Number(written)) > 9999 ? read.toISOString() : written);
});

const DAY_OR_MIDNIGHT = /^(\d{4}-\d\d-\d\d)([T ]00:00(:00(\.0+)?)?(Z|[+-]\d\d:?\d\d)?)?$/;

/** Midnight in India, written in UTC. */
const INDIAN_MIDNIGHT = /T18:30(:00(\.0+)?)?Z$/;
const INDIAN_TIME = 5.5 * 60 * 60 * 1000;
const shiftToIndianTime = (written: string) =>
  INDIAN_MIDNIGHT.test(written) ? new Date(Date.parse(written) + INDIAN_TIME).toISOString() : written;

/** When something paid for ends. A date without a time lasts until the end of that day, in any time zone. */
export const endDate: Shape<string> = (value) => {
  const written = date(value);
  return written && shiftToIndianTime(written).replace(DAY_OR_MIDNIGHT, '$1T23:59:59');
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

/** For fields whose content doesn't matter. */
export const anything: Shape<unknown> = (value) => value;

/** For fields where null means something other than a missing value. */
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

/** Leaves out entries of the wrong kind, and empty records. */
export const listOf =
  <Value>(shape: Shape<Value>): Shape<Value[]> =>
  (value) => {
    if (Array.isArray(value))
      return value.map(shape).filter((entry) => entry !== undefined && !isEmptyRecord(entry)) as Value[];
    if (__DEV__ && isFromServer) trackRecord(value, ['a list']);
    return undefined;
  };

/** Values of one kind, with keys chosen by the server. */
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

/** `fields` is exposed so that other records can build on it. */
export type RecordShape<Described extends Fields> = Shape<{
  [Name in keyof Described]?: ValueOf<Described[Name]>;
}> & { fields: Described };

/**
 * A record whose fields are all optional, but which needs at least one of `oneOf`, if given. Fields that aren't
 * described stay as they are. Some servers only send `id`, which is then copied to `_id`.
 */
export function record<Described extends Fields>(
  fields: Described,
  ...oneOf: (keyof Described)[]
): RecordShape<Described> {
  // There are over a hundred kinds of records, and a start only needs a few.
  let shapes: Fields | undefined;
  const shape = ((value: unknown) => {
    if (__DEV__ && isFromServer) trackRecord(value, Object.keys(fields), oneOf as string[]);
    if (!isRecord(value)) return undefined;
    // Without a prototype, it has no "constructor" either. A `Map` would be slower.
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
