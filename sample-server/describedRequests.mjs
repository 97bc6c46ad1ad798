import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseEnv } from 'node:util';
import { createRouter, plainPath } from './http/router.mjs';

// What docs/servers.md says that the app sends. Tests hold it against the sample server, and against what the app does.

const read = (file) => readFileSync(join(import.meta.dirname, '..', file), 'utf8');

/** "## Geo: `EXPO_PUBLIC_GEO_LOCATION_URL`" says where the requests below it go. */
const HEADING = /^## .*`(EXPO_PUBLIC_\w+)`/;
/** "| `GET v3/mobile/genre` | `limit`, `page` | ..." */
const ROW = /^\| `([A-Z]+) ([^`]+)`[^|]*\|([^|]*)\|/;

/** As in the tables of the sample server, "GET content/v3/mobile/genre", and what is sent. */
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
/** Of these the page speaks before its tables. */
const SENT_EVERYWHERE = ['randomId', 'referrer', 'authPayload'];

/**
 * What the page does not say of a request to one of the servers; "" when it says all.
 * @param {{ method: string, path: string, query: Record<string, string>, body?: unknown }} request
 */
export function missingOnPage({ method, path, query, body }) {
  if (!servers.has(path.split('/')[0])) return '';
  const sent = find(method, path)?.answer;
  if (sent === undefined) return `${method} ${path}`;
  // There the code names the rest.
  if (sent.includes('`src/')) return '';
  const names = Object.keys({ ...query, ...(typeof body === 'object' && body) });
  const missing = names.filter((name) => !SENT_EVERYWHERE.includes(name) && !sent.includes(`\`${name}\``));
  return missing.length > 0 ? `${missing.join(', ')} in ${method} ${path}` : '';
}
