import { normalizePath } from './router.mjs';

const MAX_BODY_LENGTH = 2 * 1024 * 1024;

/** Thrown if a request is invalid or not allowed. The client gets the status and the message. */
export class RequestError extends Error {
  constructor(status, message) {
    super(message);
    this.status = status;
  }
}

/** Reads the URL and the body. Throws `RequestError` if they are invalid or too large. */
export async function readRequest(incoming) {
  const { path, query } = parseUrl(incoming.url);
  const text = await readText(incoming);
  return {
    // Tools send HEAD requests to check whether the server has started. Node.js omits the body of the response.
    method: incoming.method === 'HEAD' ? 'GET' : incoming.method,
    path,
    query,
    headers: incoming.headers,
    body: parseBody(incoming, text),
  };
}

function parseUrl(url) {
  try {
    const { pathname, searchParams } = new URL(`http://sample${url}`);
    return { path: normalizePath(decodeURIComponent(pathname)), query: parseQuery(searchParams) };
  } catch {
    throw new RequestError(400, 'The address cannot be read');
  }
}

/** The app sends lists as repeated "key[]" parameters or as comma-separated strings. Both become comma-separated. */
function parseQuery(searchParams) {
  const query = {};
  for (const [key, value] of searchParams) {
    const name = key.replace(/\[\]$/, '');
    query[name] = name in query ? `${query[name]},${value}` : value;
  }
  return query;
}

async function readText(incoming) {
  const chunks = [];
  let length = 0;
  for await (const chunk of incoming) {
    length += chunk.length;
    if (length > MAX_BODY_LENGTH) throw new RequestError(413, 'The body is too large');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks).toString('utf8');
}

function parseBody(incoming, text) {
  if (!text) return undefined;
  if (!/json/.test(incoming.headers['content-type'] ?? '')) return text;
  try {
    // Turn null into undefined, so that parameters get their default values.
    return JSON.parse(text) ?? undefined;
  } catch {
    throw new RequestError(400, 'The body is not JSON');
  }
}
