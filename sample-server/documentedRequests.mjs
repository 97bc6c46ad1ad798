import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseEnv } from 'node:util';
import { createRouter, normalizePath } from './http/router.mjs';

// Reads the requests that docs/servers.md describes. Tests compare them with the sample server's routes, and with the
// app's requests.

const readProjectFile = (file) => readFileSync(join(import.meta.dirname, '..', file), 'utf8');

/** "## Geo: `EXPO_PUBLIC_GEO_LOCATION_URL`" names the server for the requests below it. */
const HEADING = /^## .*`(EXPO_PUBLIC_\w+)`/;
/** "| `GET v3/mobile/genre` | `limit`, `page` | ..." */
const ROW = /^\| `([A-Z]+) ([^`]+)`[^|]*\|([^|]*)\|/;

/** The description of each request's fields. Keys look like "GET content/v3/mobile/genre", as in the route tables. */
export const documentedRequests = {};
const settings = parseEnv(readProjectFile('.env'));
let serverPath;
for (const line of readProjectFile('docs/servers.md').split('\n')) {
  serverPath = settings[HEADING.exec(line)?.[1]] ?? serverPath;
  const [, method, path, fieldsText] = ROW.exec(line) ?? [];
  if (serverPath && method)
    documentedRequests[`${method} ${normalizePath(`${serverPath}/${path}`)}`] = fieldsText;
}

const findDocumentedRequest = createRouter(documentedRequests);
const documentedServers = new Set(Object.keys(documentedRequests).map((key) => key.split(/[ /]/)[1]));
/** Fields that many requests share. The page describes them above its tables. */
const SHARED_FIELDS = ['randomId', 'referrer', 'authPayload'];

/**
 * Returns which parts of a request are missing from docs/servers.md. Returns "" if there are none, or if the page
 * doesn't cover the server.
 * @param {{ method: string, path: string, query: Record<string, string>, body?: unknown }} request
 */
export function describeUndocumentedParts({ method, path, query, body }) {
  if (!documentedServers.has(path.split('/')[0])) return '';
  // This router's table contains descriptions instead of handlers.
  const fieldsText = findDocumentedRequest(method, path)?.handler;
  if (fieldsText === undefined) return `${method} ${path}`;
  // For some requests, the page refers to a source file instead of listing all fields.
  if (fieldsText.includes('`src/')) return '';
  const fieldNames = Object.keys({ ...query, ...(typeof body === 'object' && body) });
  const undocumentedNames = fieldNames.filter(
    (name) => !SHARED_FIELDS.includes(name) && !fieldsText.includes(`\`${name}\``),
  );
  return undocumentedNames.length > 0 ? `${undocumentedNames.join(', ')} in ${method} ${path}` : '';
}
