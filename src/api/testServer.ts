import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';

export type ReceivedRequest = {
  method: string;
  /** Path and query as they were sent. */
  url: string;
  headers: IncomingHttpHeaders;
  /** The body as it was sent. */
  text: string;
};

type Answer = {
  status?: number;
  headers?: Record<string, string>;
  body?: unknown;
  drop?: boolean;
  delay?: number;
};

/**
 * Starts a small HTTP server at the address where the app looks for its servers. Call it before importing the modules
 * under test, as they read the address once, on import.
 */
export async function startTestServer() {
  const heard: ReceivedRequest[] = [];
  let answerTo: (request: ReceivedRequest) => Answer = () => ({ body: { ok: true } });

  const server = createServer(async (incoming, outgoing) => {
    const { method = '', url = '', headers } = incoming;
    const chunks: Buffer[] = [];
    for await (const chunk of incoming) chunks.push(chunk);
    const request = { method, url, headers, text: Buffer.concat(chunks).toString() };
    heard.push(request);
    const { status = 200, headers: answerHeaders, body = '', drop, delay = 0 } = answerTo(request);
    if (drop) return incoming.socket.destroy();
    setTimeout(() => {
      outgoing.writeHead(status, answerHeaders);
      outgoing.end(typeof body === 'string' ? body : JSON.stringify(body));
    }, delay);
  });
  await new Promise<void>((resolve) => server.listen(0, resolve));
  const { port } = server.address() as AddressInfo;
  (window as unknown as { happyDOM: { setURL(url: string): void } }).happyDOM.setURL(
    `http://localhost:${port}/`,
  );

  return {
    heard,
    last: () => heard[heard.length - 1],
    /** Sets the answer to all requests until the next call. */
    answer(answer: Answer | ((request: ReceivedRequest) => Answer)) {
      answerTo = typeof answer === 'function' ? answer : () => answer;
    },
    close() {
      server.closeAllConnections();
      server.close();
    },
  };
}
