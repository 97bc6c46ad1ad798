import { plainPath } from './router.mjs';

const LARGEST_BODY = 2 * 1024 * 1024;

/** An invalid request. Its status is sent to the client. */
export class BadRequest extends Error {
  constructor(status, message) {
    super(message);
    this.status = status;
  }
}

/** Reads the URL and the body. Throws `BadRequest` for anything that a well-behaved client wouldn't send. */
export async function readRequest(request) {
  const { path, query } = readAddress(request.url);
  const text = await readText(request);
  return {
    // Tools that wait for a server send HEAD requests. Node.js leaves out the body by itself.
    method: request.method === 'HEAD' ? 'GET' : request.method,
    path,
    query,
    headers: request.headers,
    text,
    body: parseBody(request, text),
  };
}

function readAddress(address) {
  try {
    const { pathname, searchParams } = new URL(`http://sample${address}`);
    return { path: plainPath(decodeURIComponent(pathname)), query: readQuery(searchParams) };
  } catch {
    throw new BadRequest(400, 'The address cannot be read');
  }
}

/** The app sends a list as repeated "key[]" parameters or as one comma-separated string. Both become the string. */
function readQuery(searchParams) {
  const query = {};
  for (const [key, value] of searchParams) {
    const name = key.replace(/\[\]$/, '');
    query[name] = name in query ? `${query[name]},${value}` : value;
  }
  return query;
}

async function readText(request) {
  const chunks = [];
  let length = 0;
  for await (const chunk of request) {
    length += chunk.length;
    if (length > LARGEST_BODY) throw new BadRequest(413, 'The body is too large');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks).toString('utf8');
}

function parseBody(request, text) {
  if (!text) return undefined;
  if (!/json/.test(request.headers['content-type'] ?? '')) return text;
  try {
    return JSON.parse(text) ?? undefined;
  } catch {
    throw new BadRequest(400, 'The body is not JSON');
  }
}
