import { spawn } from 'node:child_process';
import { once } from 'node:events';
import http from 'node:http';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { PROJECT } from './commands.mjs';
import { requireFreePort, withFreePort } from './ports.mjs';

const checkIfMetroIsRunning = (port) =>
  fetch(`http://localhost:${port}/status`).then(
    (response) => response.ok,
    () => false,
  );

async function startMetro() {
  const port = await requireFreePort();
  const metro = spawn(
    process.execPath,
    [join(PROJECT, 'node_modules/expo/bin/cli'), 'start', '--web', '--port', String(port)],
    {
      cwd: PROJECT,
      // Without BROWSER=none, Metro opens its own address, where the app has no server. Don't use `QUIET_EXPO_ENV`
      // here, because it would turn off hot reload.
      env: { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', BROWSER: 'none' },
      stdio: ['ignore', 'pipe', 'pipe'],
    },
  );
  // Only show this output if the start fails, because it contains an address that developers shouldn't open.
  let startupOutput = '';
  const collectOutput = (text) => (startupOutput += text);
  metro.stdout.on('data', collectOutput);
  metro.stderr.on('data', collectOutput);
  while (!(await checkIfMetroIsRunning(port))) {
    if (metro.exitCode !== null) throw new Error(`${startupOutput}\nThe development server did not start.`);
    await wait(500);
  }
  metro.stdout.off('data', collectOutput).pipe(process.stdout);
  metro.stderr.off('data', collectOutput).pipe(process.stderr);
  return { port, stop: () => metro.kill('SIGINT') };
}

/** Starts the app with hot reload. A proxy sends API requests to the sample server, and all others to Metro. */
export async function startDevApp() {
  const { isBackEndPath, startSampleServer } = await import('../sample-server/server.mjs');
  const sampleServer = await startSampleServer({ variant: process.env.SERVER_VARIANT });
  const metro = await startMetro();

  const openForwardedRequest = (clientRequest) => {
    const port = isBackEndPath(clientRequest.url) ? sampleServer.port : metro.port;
    const { method, url, headers } = clientRequest;
    // Remove the page's query, which only the app needs. For "?platform=ios", Metro would return a manifest for phones
    // instead of the page.
    const path = url.startsWith('/?') ? '/' : url;
    return http.request({ port, method, path, headers });
  };

  const proxy = http.createServer((clientRequest, clientResponse) => {
    const forwardedRequest = openForwardedRequest(clientRequest);
    forwardedRequest.on('response', (serverResponse) => {
      clientResponse.writeHead(serverResponse.statusCode, serverResponse.headers);
      serverResponse.pipe(clientResponse);
    });
    forwardedRequest.on('error', () => clientResponse.destroy());
    clientResponse.on('close', () => forwardedRequest.destroy());
    clientRequest.pipe(forwardedRequest);
  });
  // Hot reload uses a WebSocket.
  proxy.on('upgrade', (clientRequest, clientSocket, head) => {
    const forwardedRequest = openForwardedRequest(clientRequest);
    forwardedRequest.on('upgrade', (serverResponse, serverSocket) => {
      const headers = Object.entries(serverResponse.headers).map(([name, value]) => `${name}: ${value}\r\n`);
      clientSocket.write(`HTTP/1.1 101 Switching Protocols\r\n${headers.join('')}\r\n`);
      serverSocket.write(head);
      serverSocket.pipe(clientSocket).pipe(serverSocket);
      serverSocket.on('error', () => clientSocket.destroy());
      clientSocket.on('error', () => serverSocket.destroy());
    });
    forwardedRequest.on('error', () => clientSocket.destroy());
    forwardedRequest.end();
  });

  const port = await withFreePort(async (candidate) => {
    proxy.listen(candidate);
    await once(proxy, 'listening');
    return candidate;
  });
  return {
    url: `http://localhost:${port}`,
    close: async () => {
      metro.stop();
      proxy.closeAllConnections();
      await sampleServer.close();
    },
  };
}
