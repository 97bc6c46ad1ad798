import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';

export type ReceivedRequest = {
  method: string;
  /** Path and query as they were sent. */
  url: string;
  headers: IncomingHttpHeaders;
  text: string;
};

type StubResponse = {
  status?: number;
  headers?: Record<string, string>;
  body?: unknown;
  /** Closes the connection without a response. */
  drop?: boolean;
  /** In milliseconds. */
  delay?: number;
};

/**
 * Starts a small HTTP server, and sets the page's URL to it, because the app expects its servers there. Call this
 * before you import the modules under test, because they read the URL on import.
 */
export async function startTestServer() {
  const requests: ReceivedRequest[] = [];
  let getResponse: (request: ReceivedRequest) => StubResponse = () => ({ body: { ok: true } });

  const server = createServer(async (incoming, outgoing) => {
    const { method = '', url = '', headers } = incoming;
    const chunks: Buffer[] = [];
    for await (const chunk of incoming) chunks.push(chunk);
    const request = { method, url, headers, text: Buffer.concat(chunks).toString() };
    requests.push(request);
    const { status = 200, headers: responseHeaders, body = '', drop, delay = 0 } = getResponse(request);
    if (drop) return incoming.socket.destroy();
    setTimeout(() => {
      outgoing.writeHead(status, responseHeaders);
      outgoing.end(typeof body === 'string' ? body : JSON.stringify(body));
    }, delay);
  });
  await new Promise<void>((resolve) => server.listen(0, resolve));
  const { port } = server.address() as AddressInfo;
  (window as unknown as { happyDOM: { setURL(url: string): void } }).happyDOM.setURL(
    `http://localhost:${port}/`,
  );

  return {
    requests,
    getLastRequest: () => requests[requests.length - 1],
    /** Sets the response to all requests until the next call. */
    respondWith(response: StubResponse | ((request: ReceivedRequest) => StubResponse)) {
      getResponse = typeof response === 'function' ? response : () => response;
    },
    close() {
      server.closeAllConnections();
      server.close();
    },
  };
}
