import { once } from 'node:events';
import http from 'node:http';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { contentRoutes } from './content/routes.mjs';
import { createControlRoutes } from './controls.mjs';
import { createFileServer } from './http/files.mjs';
import { createOverrides } from './http/overrides.mjs';
import { RequestError, readRequest } from './http/readRequest.mjs';
import { createRequestLog } from './http/requestLog.mjs';
import { toResponse, createRouter, reply } from './http/router.mjs';
import { locationRoutes } from './location.mjs';
import { pictureRoutes } from './art/pictures.mjs';
import { capLimit } from './content/paging.mjs';
import { omitRemovedTitles } from './content/removedTitles.mjs';
import { respondAsVariant } from './alternative/alternative.mjs';
import { siteRoutes } from './site/routes.mjs';
import { signOnRoutes } from './signOn.mjs';
import { createState } from './state.mjs';

const BACK_END_PATH =
  /^\/?(content|sign-on|recommend|subscription|geo|drm|images|media|youtube|site|store|control)([/?]|$)/;
/** Whether a path, with or without a query, belongs to one of the servers. All other paths are files of the web app. */
export const isBackEndPath = (path) => BACK_END_PATH.test(path);

// Tests look for API requests in the log. Controls, images and videos would crowd them out.
const UNLOGGED_PATH = /^(control|images|media|youtube)\//;
const FOLDER = path.dirname(fileURLToPath(import.meta.url));

/**
 * Starts a server that stands in for all of the app's servers. If `webRoot` is given, it also serves the web app from
 * there. By default, the system picks a free port.
 * @param {{ port?: number, webRoot?: string, quiet?: boolean, variant?: 'default' | 'alternative', onRequest?: (request: any) => void }} options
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
  const mediaFiles = createFileServer(path.join(FOLDER, 'media/files'), () => 'max-age=3600');
  const webAppFiles = webRoot && createFileServer(path.resolve(webRoot), getCacheControl);

  const findRoute = createRouter({
    ...contentRoutes,
    ...signOnRoutes,
    ...locationRoutes,
    ...siteRoutes,
    ...pictureRoutes,
    ...createControlRoutes({ overrides, requestLog, state, forgetWebAppFiles: () => webAppFiles?.forget() }),
  });

  async function getResponse(request) {
    const route = findRoute(request.method, request.path);
    if (route) {
      const routedRequest = {
        ...request,
        query: capLimit(request.query, state.maxPageSize),
        body: capLimit(request.body, state.maxPageSize),
        params: route.params,
        state,
      };
      return respondAsVariant(variant, routedRequest, async (changes) =>
        toResponse(await route.handler({ ...routedRequest, ...changes })),
      );
    }
    if (request.method !== 'GET') return undefined;
    if (request.path.startsWith('media/'))
      return mediaFiles.serve(request.path.slice('media/'.length), request.headers);
    if (!isBackEndPath(request.path))
      return webAppFiles?.serve(request.path || 'index.html', request.headers);
  }

  async function handleRequest(incoming, outgoing) {
    const origin = `http://${incoming.headers.host ?? 'localhost'}`;
    setCorsHeaders(incoming, outgoing);
    if (incoming.method === 'OPTIONS') return outgoing.writeHead(204).end();

    let entry;
    try {
      const request = { ...(await readRequest(incoming)), remoteAddress: incoming.socket.remoteAddress };
      const { method, path, query, headers, body } = request;
      if (isBackEndPath(path) && !UNLOGGED_PATH.test(path)) {
        entry = requestLog.add({ method, path, query, headers, body });
        onRequest?.(entry);
      }
      const responseOverride = await overrides.apply(request);
      if (responseOverride === 'drop') return incoming.socket.destroy();

      const response = responseOverride ?? (await getResponse(request));
      if (!response) {
        if (entry) entry.unknown = true;
        if (!quiet) console.warn(`  ??  no route for ${method} /${path}`);
      }
      if (entry) entry.status = response?.status ?? 404;
      send(outgoing, response ?? reply(404, { message: 'Not found' }), { origin, state });
    } catch (error) {
      // The client disconnected while it was sending the request.
      if (error.code === 'ECONNRESET') return;
      const status = error instanceof RequestError ? error.status : 500;
      if (status === 500) console.error(error);
      if (entry) entry.status = status;
      // The rest of the body stays unread, so the connection can't carry another request.
      if (status === 413) outgoing.setHeader('Connection', 'close');
      const message = status === 500 ? 'Internal error' : error.message;
      send(outgoing, reply(status, { message }), { origin, state });
    }
  }

  const server = http.createServer(handleRequest);
  // Turn off the timeout, because it could close an idle connection just as the client sends its next request.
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

/** Prints text messages and emails, because the app only shows them in browser windows with room for a phone frame. */
const printMessage = ({ to, text }) => console.log(`Message to ${to}: ${text}`);

const getCacheControl = (file) =>
  /^(_expo\/static|assets)\//.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache';

/** Lets web pages from other origins send requests, and read some of the response headers. */
function setCorsHeaders(incoming, outgoing) {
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
  const isRaw = typeof body === 'string' || Buffer.isBuffer(body);
  outgoing.writeHead(status, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store', ...headers });
  outgoing.end(
    isRaw
      ? body
      : JSON.stringify(body, (key, value) => withFullUrl(origin, omitRemovedTitles(state, key, value))),
  );
}

/** The catalogue only contains the paths of images, media and web pages, but phones need full URLs. */
const withFullUrl = (origin, value) =>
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
