import { spawn } from 'node:child_process';
import { once } from 'node:events';
import http from 'node:http';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { PROJECT } from './commands.mjs';
import { onFreePort, tryPort } from './ports.mjs';

const answers = (port) =>
  fetch(`http://localhost:${port}/status`).then(
    (response) => response.ok,
    () => false,
  );

async function startMetro() {
  const port = await tryPort(0);
  const metro = spawn(
    process.execPath,
    [join(PROJECT, 'node_modules/expo/bin/cli'), 'start', '--web', '--port', String(port)],
    {
      cwd: PROJECT,
      // Without BROWSER=none, it opens a window at its own address, where there is no back end.
      env: { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', BROWSER: 'none' },
      stdio: ['ignore', 'pipe', 'pipe'],
    },
  );
  // Its startup output, including its own address, only matters if it fails.
  let greeting = '';
  const keep = (text) => (greeting += text);
  metro.stdout.on('data', keep);
  metro.stderr.on('data', keep);
  while (!(await answers(port))) {
    if (metro.exitCode !== null) throw new Error(`${greeting}\nThe development server did not start.`);
    await wait(500);
  }
  metro.stdout.off('data', keep).pipe(process.stdout);
  metro.stderr.off('data', keep).pipe(process.stderr);
  return { port, stop: () => metro.kill('SIGINT') };
}

/**
 * Starts the app with hot reload. A single address serves both sides: requests to a back end go to the sample server,
 * and all others to Metro.
 */
export async function startDevApp() {
  const { isBackEndPath, startSampleServer } = await import('../sample-server/server.mjs');
  const sampleServer = await startSampleServer({ variant: process.env.SERVER_VARIANT });
  const metro = await startMetro();

  const pass = (incoming) => {
    const port = isBackEndPath(incoming.url) ? sampleServer.port : metro.port;
    const { method, url, headers } = incoming;
    // The page's query is for the app. Metro would answer "?platform=ios" with a phone's manifest.
    const path = url.startsWith('/?') ? '/' : url;
    return http.request({ port, method, path, headers });
  };

  const front = http.createServer((incoming, outgoing) => {
    const onward = pass(incoming);
    onward.on('response', (answer) => {
      outgoing.writeHead(answer.statusCode, answer.headers);
      answer.pipe(outgoing);
    });
    onward.on('error', () => outgoing.destroy());
    outgoing.on('close', () => onward.destroy());
    incoming.pipe(onward);
  });
  // Hot reload uses a WebSocket.
  front.on('upgrade', (incoming, socket, head) => {
    const onward = pass(incoming);
    onward.on('upgrade', (answer, onwardSocket) => {
      const headers = Object.entries(answer.headers).map(([name, value]) => `${name}: ${value}\r\n`);
      socket.write(`HTTP/1.1 101 Switching Protocols\r\n${headers.join('')}\r\n`);
      onwardSocket.write(head);
      onwardSocket.pipe(socket).pipe(onwardSocket);
      onwardSocket.on('error', () => socket.destroy());
      socket.on('error', () => onwardSocket.destroy());
    });
    onward.on('error', () => socket.destroy());
    onward.end();
  });

  const port = await onFreePort(async (candidate) => {
    front.listen(candidate);
    await once(front, 'listening');
    return candidate;
  });
  return {
    url: `http://localhost:${port}`,
    close: async () => {
      metro.stop();
      front.closeAllConnections();
      await sampleServer.close();
    },
  };
}
