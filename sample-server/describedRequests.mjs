import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseEnv } from 'node:util';
import { createRouter, plainPath } from './http/router.mjs';

// The requests described in docs/servers.md. Tests compare them with the sample server and with what the app sends.

const read = (file) => readFileSync(join(import.meta.dirname, '..', file), 'utf8');

/** "## Geo: `EXPO_PUBLIC_GEO_LOCATION_URL`" names the server for the requests below it. */
const HEADING = /^## .*`(EXPO_PUBLIC_\w+)`/;
/** "| `GET v3/mobile/genre` | `limit`, `page` | ..." */
const ROW = /^\| `([A-Z]+) ([^`]+)`[^|]*\|([^|]*)\|/;

/** What each request sends, keyed as in the sample server's tables: "GET content/v3/mobile/genre". */
export const describedRequests = {};
const settings = parseEnv(read('.env'));
let server;
for (const line of read('docs/servers.md').split('\n')) {
  server = settings[HEADING.exec(line)?.[1]] ?? server;
  const [, method, path, sent] = ROW.exec(line) ?? [];
  if (server && method) describedRequests[`${method} ${plainPath(`${server}/${path}`)}`] = sent;
}

const find = createRouter(describedRequests);
const servers = new Set(Object.keys(describedRequests).map((key) => key.split(/[ /]/)[1]));
/** The page describes these before its tables. */
const SENT_EVERYWHERE = ['randomId', 'referrer', 'authPayload'];

/**
 * Returns what the page doesn't say about a request to one of the servers, or "" if it's complete.
 * @param {{ method: string, path: string, query: Record<string, string>, body?: unknown }} request
 */
export function missingOnPage({ method, path, query, body }) {
  if (!servers.has(path.split('/')[0])) return '';
  const sent = find(method, path)?.answer;
  if (sent === undefined) return `${method} ${path}`;
  // For the rest, the page refers to the code.
  if (sent.includes('`src/')) return '';
  const names = Object.keys({ ...query, ...(typeof body === 'object' && body) });
  const missing = names.filter((name) => !SENT_EVERYWHERE.includes(name) && !sent.includes(`\`${name}\``));
  return missing.length > 0 ? `${missing.join(', ')} in ${method} ${path}` : '';
}
