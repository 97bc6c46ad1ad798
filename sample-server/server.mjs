import { once } from 'node:events';
import http from 'node:http';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { contentRoutes } from './content/routes.mjs';
import { controlRoutes } from './controls.mjs';
import { createFileServer } from './http/files.mjs';
import { createOverrides } from './http/overrides.mjs';
import { BadRequest, readRequest } from './http/readRequest.mjs';
import { createRequestLog } from './http/requestLog.mjs';
import { asReply, createRouter, reply } from './http/router.mjs';
import { neighbourRoutes } from './neighbours.mjs';
import { pictureRoutes } from './art/pictures.mjs';
import { withinLimit } from './content/paging.mjs';
import { withoutLeftTitles } from './content/leftTitles.mjs';
import { respondAsVariant } from './alternative/alternative.mjs';
import { siteRoutes } from './site/routes.mjs';
import { signOnRoutes } from './signOn.mjs';
import { createState } from './state.mjs';

const BACK_END =
  /^\/?(content|sign-on|recommend|subscription|geo|drm|images|media|youtube|site|store|control)([/?]|$)/;
/** Whether a path, with or without a query, belongs to a back end. All others are the app's own files. */
export const isOfBackEnd = (address) => BACK_END.test(address);

// Images and media would bury what tests look for.
const NOT_LOGGED = /^(control|images|media|youtube)\//;
const HERE = path.dirname(fileURLToPath(import.meta.url));

/**
 * Starts a stand-in for all the servers that the app talks to. It also serves the web app from `webRoot`, if given.
 * @param {{ port?: number, webRoot?: string, quiet?: boolean, variant?: 'default' | 'alternative', onRequest?: (request: any) => void }}
 * options port 0 takes any free one
 * @returns {Promise<{ url: string, port: number, close: () => Promise<void> }>}
 */
export async function startSampleServer({
  port = 0,
  webRoot,
  quiet = false,
  variant = 'default',
  onRequest,
} = {}) {
  const state = createState({ onMessage: quiet ? undefined : printMessage });
  const overrides = createOverrides();
  const requestLog = createRequestLog();
  const media = createFileServer(path.join(HERE, 'media/files'), () => 'max-age=3600');
  const app = webRoot && createFileServer(path.resolve(webRoot), cacheRule);
  const files = { forget: () => app?.forget() };

  const route = createRouter({
    ...contentRoutes,
    ...signOnRoutes,
    ...neighbourRoutes,
    ...siteRoutes,
    ...pictureRoutes,
    ...controlRoutes({ overrides, requestLog, state, files }),
  });

  async function answerTo(request) {
    const found = route(request.method, request.path);
    if (found) {
      const [query, body] = [request.query, request.body].map((wish) => withinLimit(wish, state.largestPage));
      const wish = { ...request, query, body, params: found.params, state };
      return respondAsVariant(variant, wish, async (changes) =>
        asReply(await found.answer({ ...wish, ...changes })),
      );
    }
    if (request.method !== 'GET') return undefined;
    if (request.path.startsWith('media/')) return media.answer(request.path.slice(6), request.headers);
    if (!isOfBackEnd(request.path)) return app?.answer(request.path || 'index.html', request.headers);
  }

  async function serve(incoming, outgoing) {
    const origin = `http://${incoming.headers.host ?? 'localhost'}`;
    allowOtherOrigins(incoming, outgoing);
    if (incoming.method === 'OPTIONS') return outgoing.writeHead(204).end();

    let entry;
    try {
      const request = { ...(await readRequest(incoming)), remoteAddress: incoming.socket.remoteAddress };
      const { method, path, query, headers, body } = request;
      if (isOfBackEnd(path) && !NOT_LOGGED.test(path)) {
        entry = requestLog.add({ method, path, query, headers, body });
        onRequest?.(entry);
      }
      const wish = await overrides.apply(request);
      if (wish === 'drop') return incoming.socket.destroy();

      const answer = wish ?? (await answerTo(request));
      if (!answer) {
        if (entry) entry.unknown = true;
        if (!quiet) console.warn(`  ??  no route for ${method} /${path}`);
      }
      if (entry) entry.status = answer?.status ?? 404;
      send(outgoing, answer ?? reply(404, { message: 'Not found' }), { origin, state });
    } catch (error) {
      // The client disconnected while sending.
      if (error.code === 'ECONNRESET') return;
      const status = error instanceof BadRequest ? error.status : 500;
      if (status === 500) console.error(error);
      if (entry) entry.status = status;
      // The unread rest of a body must not be taken for the next request.
      if (status === 413) outgoing.setHeader('Connection', 'close');
      const message = status === 500 ? 'Internal error' : error.message;
      send(outgoing, reply(status, { message }), { origin, state });
    }
  }

  const server = http.createServer(serve);
  // Otherwise, a busy process may close an idle connection just when the next request uses it.
  server.keepAliveTimeout = 0;
  server.listen(port);
  await once(server, 'listening');
  const address = server.address();
  return {
    port: address.port,
    url: `http://localhost:${address.port}`,
    close: async () => {
      overrides.clear();
      server.close();
      server.closeAllConnections();
      await once(server, 'close');
    },
  };
}

/** Prints messages, because only a wide browser window shows a phone that receives them. */
const printMessage = ({ to, text }) => console.log(`Message to ${to}: ${text}`);

const cacheRule = (file) =>
  /^(_expo\/static|assets)\//.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache';

/** Phones and the development server use other origins, and the app reads four response headers. */
function allowOtherOrigins(incoming, outgoing) {
  outgoing.setHeader('Access-Control-Allow-Origin', '*');
  outgoing.setHeader('Access-Control-Expose-Headers', 'authorization, date, status, error_message');
  if (incoming.method !== 'OPTIONS') return;
  outgoing.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
  outgoing.setHeader(
    'Access-Control-Allow-Headers',
    incoming.headers['access-control-request-headers'] ?? '*',
  );
  outgoing.setHeader('Access-Control-Max-Age', '600');
}

function send(outgoing, { status, body, headers }, { origin, state }) {
  const raw = typeof body === 'string' || Buffer.isBuffer(body);
  outgoing.writeHead(status, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store', ...headers });
  outgoing.end(
    raw
      ? body
      : JSON.stringify(body, (key, value) => withWholeAddress(origin, withoutLeftTitles(state, key, value))),
  );
}

/** The catalogue has paths for images, media and outside pages, but phones need full URLs. */
const withWholeAddress = (origin, value) =>
  typeof value === 'string' && /^\/(images|media|site|store)\//.test(value) ? origin + value : value;

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: '4100' },
      web: { type: 'string' },
      quiet: { type: 'boolean' },
      variant: { type: 'string' },
    },
  });
  const { url } = await startSampleServer({
    port: Number(values.port),
    webRoot: values.web,
    quiet: values.quiet,
    variant: values.variant,
  });
  console.log(`Sample server: ${url}`);
}
