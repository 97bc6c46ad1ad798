// In development, the console says when the app can read nothing of a server's answer, or when a field came in another
// spelling. Whoever calls these routines asks for `__DEV__` first, so a build for users has nothing of this file.

/** What stands around an answer or a list. An answer that has only that, or single values beside it, says all it has to. */
const AROUND = /^(ok|status|success|code|message|msg|errors?|timestamp)$|page|total|^(limit|count)$/i;

/** Which request has brought a body. */
const requests = new WeakMap<object, string>();
const told = new Set<string>();

// What has been found in the answer that is being read.
let isReadable = false;
let miss: string | undefined;
const respelt = new Set<string>();

const isObject = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && !!value;

/** Without its query and its ids, a request is the same for all pages and titles. */
function nameOf(method: string, url: string): string {
  const path = url.replace(/^\w+:\/\/[^/]+|\/?(\?.*)?$/g, '').replace(/\/(?!v\d)[^/]*\d[^/]*/g, '/:id');
  return `${method} ${path}`;
}

export function noteRequest(body: unknown, method: string, url: string): void {
  if (isObject(body)) requests.set(body, nameOf(method, url));
}

/** Says something of a request, once. */
function tell(request: string, finding: string): void {
  if (told.has(request)) return;
  told.add(request);
  console.warn(`${request}: ${finding}`);
}

export function tellNoJson(text: string, method: string, url: string): void {
  const came = /^\s*</.test(text) ? 'a web page' : 'a text';
  tell(nameOf(method, url), `nothing readable. Looked for: JSON; came: ${came}.`);
}

/** "whereToWatch" for "where_to_watch", and the other way round. */
const respell = (name: string) =>
  name.includes('_')
    ? name.replace(/_(\w)/g, (_gap, letter: string) => letter.toUpperCase())
    : name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);

/** Something is read as a record with these fields, which may need one of `needed`. */
export function noteRecord(sent: unknown, fields: string[], needed: string[] = []): void {
  if (sent === null || sent === undefined) return;
  const isList = Array.isArray(sent);
  const values = isObject(sent) && !isList ? sent : { [isList ? 'a list' : `a ${typeof sent}`]: sent };
  const came = Object.keys(values);
  const strange = came.filter((name) => !fields.includes(name));

  const wanted = needed.length > 0 ? needed : fields.filter((name) => !AROUND.test(name));
  const found = wanted.filter((name) => came.includes(name));
  isReadable ||= found.some((name) => needed.length > 0 || !isObject(values[name]));
  const isAnswered = came.some((name) => AROUND.test(name));
  const hasContent = strange.some((name) => !AROUND.test(name) && (!isAnswered || isObject(values[name])));
  if (wanted.length > 0 && found.length === 0 && hasContent)
    miss ??= `nothing readable. Looked for: ${wanted.join(', ')}; came: ${came.join(', ')}.`;

  for (const name of strange) {
    const field = respell(name);
    if (fields.includes(field) && !came.includes(field)) respelt.add(`${field} came as ${name}`);
  }
}

/** The whole body has been read. */
export function tellUnreadable(body: unknown): void {
  const finding = (!isReadable && miss) || (respelt.size > 0 && `${[...respelt].join(', ')}.`);
  isReadable = false;
  miss = undefined;
  respelt.clear();
  const request = isObject(body) && requests.get(body);
  if (finding && request) tell(request, finding);
}
