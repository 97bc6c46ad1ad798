// In development, logs a warning if the app can't read anything in a server's response, or if a field is spelled
// differently. Callers check `__DEV__` first, so production builds contain nothing of this file.

/** Fields around the actual content. A response with only these, or with simple values beside them, is complete. */
const ENVELOPE_FIELDS =
  /^(ok|status|success|code|message|msg|errors?|timestamp)$|page|total|^(limit|count)$/i;

/** The request behind each response body. */
const requests = new WeakMap<object, string>();
const warnedRequests = new Set<string>();

// Findings about the response that is being read.
let isReadable = false;
let unreadableWarning: string | undefined;
const respelledFields = new Set<string>();

const isObject = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && !!value;

/** Leaves out the query and IDs, so that all pages and titles share one name. */
function nameOf(method: string, url: string): string {
  const path = url.replace(/^\w+:\/\/[^/]+|\/?(\?.*)?$/g, '').replace(/\/(?!v\d)[^/]*\d[^/]*/g, '/:id');
  return `${method} ${path}`;
}

export function trackRequest(body: unknown, method: string, url: string): void {
  if (isObject(body)) requests.set(body, nameOf(method, url));
}

/** Logs a finding, but only one for each request. */
function warnOnce(request: string, finding: string): void {
  if (warnedRequests.has(request)) return;
  warnedRequests.add(request);
  console.warn(`${request}: ${finding}`);
}

export function warnNotJson(text: string, method: string, url: string): void {
  const came = /^\s*</.test(text) ? 'a web page' : 'a text';
  warnOnce(nameOf(method, url), `nothing readable. Looked for: JSON; came: ${came}.`);
}

/** Turns "where_to_watch" into "whereToWatch", and vice versa. */
const respell = (name: string) =>
  name.includes('_')
    ? name.replace(/_(\w)/g, (_gap, letter: string) => letter.toUpperCase())
    : name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);

/** Called when a value is read as a record with these fields, and may need one of `needed`. */
export function trackRecord(sent: unknown, fields: string[], needed: string[] = []): void {
  if (sent === null || sent === undefined) return;
  const isList = Array.isArray(sent);
  const values = isObject(sent) && !isList ? sent : { [isList ? 'a list' : `a ${typeof sent}`]: sent };
  const came = Object.keys(values);
  const strange = came.filter((name) => !fields.includes(name));

  const wanted = needed.length > 0 ? needed : fields.filter((name) => !ENVELOPE_FIELDS.test(name));
  const found = wanted.filter((name) => came.includes(name));
  isReadable ||= found.some((name) => needed.length > 0 || !isObject(values[name]));
  const isAnswered = came.some((name) => ENVELOPE_FIELDS.test(name));
  const hasContent = strange.some(
    (name) => !ENVELOPE_FIELDS.test(name) && (!isAnswered || isObject(values[name])),
  );
  if (wanted.length > 0 && found.length === 0 && hasContent)
    unreadableWarning ??= `nothing readable. Looked for: ${wanted.join(', ')}; came: ${came.join(', ')}.`;

  for (const name of strange) {
    const field = respell(name);
    if (fields.includes(field) && !came.includes(field)) respelledFields.add(`${field} came as ${name}`);
  }
}

/** Called when the whole body has been read. */
export function warnIfUnreadable(body: unknown): void {
  const finding =
    (!isReadable && unreadableWarning) || (respelledFields.size > 0 && `${[...respelledFields].join(', ')}.`);
  isReadable = false;
  unreadableWarning = undefined;
  respelledFields.clear();
  const request = isObject(body) && requests.get(body);
  if (finding && request) warnOnce(request, finding);
}
