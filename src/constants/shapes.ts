// Checks everything that comes from outside: server responses, saved lists, links, push notifications. A shape
// describes one kind of value. After this check, code can trust the types.

import { decodeHTMLEntities } from './htmlEntities';
import { parseDate } from './parseDate';
import { checkRecordFields, warnIfUnreadable } from './unreadableResponses';

/**
 * Converts a value to the described type. Returns undefined if that's impossible. Records are changed in place, so only
 * pass newly parsed values, which no other code uses yet.
 */
export type Shape<Value> = {
  (value: unknown): Value | undefined;
  /** Creates an empty body, for servers that report "not found" without one. */
  createEmptyBody?(): unknown;
  /** Whether the list always has entries. If so, an `AMBIGUOUS_REFUSAL` means that the server has failed. */
  isNeverEmpty?: boolean;
};

export type ValueOf<AnyShape> = AnyShape extends Shape<infer Value> ? Value : never;

/** Text, exactly as sent, so synopses and articles stay HTML. Servers sometimes send a number instead. */
export const text: Shape<string> = (value) =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : undefined;

let isParsingResponse = false;

/**
 * Parses a server response. Unlike calling the shape itself, this also decodes HTML entities in names, and corrects
 * kinds, dates and URLs. Don't use it for saved values: they have been decoded already, so anything that still looks
 * like an entity is part of the name.
 */
export function parseFromServer<Value>(shape: Shape<Value>, value: unknown): Value | undefined {
  isParsingResponse = true;
  try {
    return shape(value);
  } finally {
    isParsingResponse = false;
    if (__DEV__) warnIfUnreadable(value);
  }
}

const serverText =
  (normalize: (raw: string) => string | undefined): Shape<string> =>
  (value) => {
    const raw = text(value);
    return isParsingResponse && raw !== undefined ? normalize(raw) : raw;
  };

/** A word that names a kind, such as "movie" or "free". Some servers capitalise it. */
export const kind = serverText((word) => word.toLowerCase());

const decode = (raw: string) => (raw.includes('&') ? decodeHTMLEntities(raw) : raw);

/** Text without HTML tags, on one or more lines. Servers sometimes send HTML entities: "Don&rsquo;t miss it". */
export const plainText = serverText(decode);

/** Whitespace that `label` has to replace. Most names have none, and this check is cheaper than replacing it. */
const EXTRA_WHITESPACE = /[^\S ]| {2}/;

/** A name, headline or other single line of text. Names copied from a table may contain tabs and line breaks. */
export const label = serverText((raw) => {
  const name = decode(raw);
  return (EXTRA_WHITESPACE.test(name) ? name.replace(/\s+/g, ' ') : name).trim();
});

/** A web URL. Some come without "https:", or with spaces around them. */
export const webUrl = serverText((raw) => {
  const url = raw.trim();
  return url.startsWith('//') ? `https:${url}` : url;
});

export function number(value: unknown): number | undefined {
  const amount = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof amount === 'number' && Number.isFinite(amount) ? amount : undefined;
}

/** A date as a string that `parseDate` understands. Milliseconds become an ISO date. */
export const date = serverText((raw) => {
  const parsed = parseDate(raw);
  return parsed && (Math.abs(Number(raw)) > 9999 ? parsed.toISOString() : raw);
});

const DAY_OR_MIDNIGHT = /^(\d{4}-\d\d-\d\d)([T ]00:00(:00(\.0+)?)?(Z|[+-]\d\d:?\d\d)?)?$/;

/** Midnight in India, written in UTC. */
const INDIAN_MIDNIGHT = /T18:30(:00(\.0+)?)?Z$/;
const INDIAN_TIME_OFFSET = 5.5 * 60 * 60 * 1000;
const shiftIndianMidnight = (raw: string) =>
  INDIAN_MIDNIGHT.test(raw) ? new Date(Date.parse(raw) + INDIAN_TIME_OFFSET).toISOString() : raw;

/** The end of a paid period. Without a time, or at midnight, a date means the end of that day in local time. */
export const endDate: Shape<string> = (value) => {
  const raw = date(value);
  return raw && shiftIndianMidnight(raw).replace(DAY_OR_MIDNIGHT, '$1T23:59:59');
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

/** A list of values of one type. Leaves out entries of any other type, and empty records. */
export const listOf =
  <Value>(shape: Shape<Value>): Shape<Value[]> =>
  (value) => {
    if (Array.isArray(value))
      return value.map(shape).filter((entry) => entry !== undefined && !isEmptyRecord(entry)) as Value[];
    // Not a real field, but the text for the warning: "Expected: a list. Received: items."
    if (__DEV__ && isParsingResponse) checkRecordFields(value, ['a list']);
    return undefined;
  };

/** A record whose values all have the same type, and whose keys aren't known in advance. */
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
export type RecordShape<FieldShapes extends Fields> = Shape<{
  [Name in keyof FieldShapes]?: ValueOf<FieldShapes[Name]>;
}> & { fields: FieldShapes };

/**
 * A record with these fields, all of which are optional. If `anyOf` is given, the record needs at least one of those
 * fields. Fields that aren't listed stay as they are. Some servers send `id` instead of `_id`, so if `_id` is listed
 * but missing, it gets the value of `id`.
 */
export function record<FieldShapes extends Fields>(
  fields: FieldShapes,
  ...anyOf: (keyof FieldShapes)[]
): RecordShape<FieldShapes> {
  // Created on first use: there are over a hundred kinds of records, and the app needs only a few at launch.
  let shapes: Fields | undefined;
  const shape = ((value: unknown) => {
    if (__DEV__ && isParsingResponse) checkRecordFields(value, Object.keys(fields), anyOf as string[]);
    if (!isRecord(value)) return undefined;
    // This object has no prototype, so that a field called "constructor" finds no shape. A `Map` would be slower.
    shapes ??= Object.assign(Object.create(null) as Fields, fields);
    for (const name in value) {
      const fieldShape = shapes[name];
      if (!fieldShape) continue;
      const rawValue = value[name];
      const parsedValue = fieldShape(rawValue);
      if (parsedValue === undefined) delete value[name];
      else if (parsedValue !== rawValue) value[name] = parsedValue;
    }
    if (!value._id && value.id && shapes._id) value._id = text(value.id);
    return anyOf.length === 0 || anyOf.some((name) => value[name as string] !== undefined)
      ? value
      : undefined;
  }) as RecordShape<FieldShapes>;
  shape.fields = fields;
  return shape;
}
