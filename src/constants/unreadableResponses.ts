// In development, logs a warning if a response isn't JSON, has none of the expected fields, or spells one differently.
// Callers check `__DEV__` first, so production builds leave this file out.

/**
 * Fields around the actual content, such as `status`. If a record has any of them, its unknown fields only count as
 * content if they are records or lists.
 */
const ENVELOPE_FIELDS =
  /^(ok|status|success|code|message|msg|errors?|timestamp)$|page|total|^(limit|count)$/i;

const requestsByBody = new WeakMap<object, string>();
const warnedRequests = new Set<string>();

// Findings about the response that is being parsed.
let isReadable = false;
let unreadableWarning: string | undefined;
const misspellings = new Set<string>();

const isObject = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && !!value;

/** Returns the method and path without the query and IDs, so that requests for different titles share one name. */
function getRequestName(method: string, url: string): string {
  const path = url.replace(/^\w+:\/\/[^/]+|\/?(\?.*)?$/g, '').replace(/\/(?!v\d)[^/]*\d[^/]*/g, '/:id');
  return `${method} ${path}`;
}

export function linkBodyToRequest(body: unknown, method: string, url: string): void {
  if (isObject(body)) requestsByBody.set(body, getRequestName(method, url));
}

function warnOnce(request: string, finding: string): void {
  if (warnedRequests.has(request)) return;
  warnedRequests.add(request);
  console.warn(`${request}: ${finding}`);
}

export function warnAboutNonJson(text: string, method: string, url: string): void {
  const received = /^\s*</.test(text) ? 'a web page' : 'plain text';
  warnOnce(getRequestName(method, url), `no readable content. Expected: JSON. Received: ${received}.`);
}

/** Turns "where_to_watch" into "whereToWatch", and vice versa. */
const respell = (name: string) =>
  name.includes('_')
    ? name.replace(/_(\w)/g, (_gap, letter: string) => letter.toUpperCase())
    : name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);

/**
 * Checks for `warnIfUnreadable` whether a value has any of the expected fields, and whether it misspells some. `anyOf`
 * limits the expected fields. A list or a string counts as a record whose only field is called "a list" or "a string".
 */
export function checkRecordFields(value: unknown, fields: string[], anyOf: string[] = []): void {
  if (value === null || value === undefined) return;
  const isList = Array.isArray(value);
  const values = isObject(value) && !isList ? value : { [isList ? 'a list' : `a ${typeof value}`]: value };
  const fieldNames = Object.keys(values);
  const unknownFields = fieldNames.filter((name) => !fields.includes(name));

  const expectedFields = anyOf.length > 0 ? anyOf : fields.filter((name) => !ENVELOPE_FIELDS.test(name));
  const foundFields = expectedFields.filter((name) => fieldNames.includes(name));
  // Without `anyOf`, a nested record or list doesn't count yet, because its own content may be unreadable.
  isReadable ||= foundFields.some((name) => anyOf.length > 0 || !isObject(values[name]));
  const hasEnvelope = fieldNames.some((name) => ENVELOPE_FIELDS.test(name));
  const hasUnknownContent = unknownFields.some(
    (name) => !ENVELOPE_FIELDS.test(name) && (!hasEnvelope || isObject(values[name])),
  );
  if (expectedFields.length > 0 && foundFields.length === 0 && hasUnknownContent)
    unreadableWarning ??= `no readable content. Expected: ${expectedFields.join(', ')}. Received: ${fieldNames.join(', ')}.`;

  for (const name of unknownFields) {
    const field = respell(name);
    if (fields.includes(field) && !fieldNames.includes(field))
      misspellings.add(`${field} is spelled ${name}`);
  }
}

/** Call this when the whole body has been parsed. Warns if it had no readable content, or misspelled fields. */
export function warnIfUnreadable(body: unknown): void {
  const finding =
    (!isReadable && unreadableWarning) || (misspellings.size > 0 && `${[...misspellings].join(', ')}.`);
  isReadable = false;
  unreadableWarning = undefined;
  misspellings.clear();
  const request = isObject(body) && requestsByBody.get(body);
  if (finding && request) warnOnce(request, finding);
}
