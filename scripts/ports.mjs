import { once } from 'node:events';
import { createServer } from 'node:net';
import { exitWithError } from './commands.mjs';

const FIRST_PORT = 4100;

// Windows reserves some ports, and refuses them with EACCES.
const isPortTakenError = ({ code }) => code === 'EADDRINUSE' || code === 'EACCES';

async function listenBriefly(requestedPort, host) {
  const server = createServer().listen(requestedPort, host);
  await once(server, 'listening');
  const { port } = server.address();
  await once(server.close(), 'close');
  return port;
}

/** Returns the port, or throws if it's taken. Without `requestedPort`, finds any free one. */
export async function requireFreePort(requestedPort = 0) {
  const port = await listenBriefly(requestedPort);
  // On Windows and macOS, another program can still use the port on one of these addresses. Browsers would connect to
  // that program instead. Machines without IPv6 don't have the second address.
  for (const host of ['127.0.0.1', '::1'])
    await listenBriefly(port, host).catch((error) => {
      if (isPortTakenError(error)) throw error;
    });
  return port;
}

/** Calls `callback` with the port from PORT or, if that isn't set, with the first free one, starting at 4100. */
export async function withFreePort(callback) {
  const requestedPort = process.env.PORT;
  if (requestedPort && !(Number(requestedPort) > 0 && Number(requestedPort) < 65536)) {
    exitWithError(`PORT must be a number from 1 to 65535, not "${requestedPort}".`);
  }
  for (let port = Number(requestedPort || FIRST_PORT); ; port += 1) {
    try {
      await requireFreePort(port);
      return await callback(port);
    } catch (error) {
      if (!isPortTakenError(error)) throw error;
      if (requestedPort)
        exitWithError(`Port ${port} is in use or reserved. Set PORT to another one, or don't set it.`);
    }
  }
}
