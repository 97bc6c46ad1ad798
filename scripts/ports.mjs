import { once } from 'node:events';
import { createServer } from 'node:net';
import { giveUp } from './commands.mjs';

const FIRST_PORT = 4100;

// Windows reserves some ports, and refuses them with EACCES.
const isTaken = ({ code }) => code === 'EADDRINUSE' || code === 'EACCES';

async function listenBriefly(wanted, host) {
  const server = createServer().listen(wanted, host);
  await once(server, 'listening');
  const { port } = server.address();
  await once(server.close(), 'close');
  return port;
}

/** Returns the port, or throws if it's taken. Port 0 finds any free one. */
export async function tryPort(wanted) {
  const port = await listenBriefly(wanted);
  // Windows and macOS also grant a port that another program uses on only one of these addresses. Browsers would open
  // that program. Machines without IPv6 don't have the second address.
  for (const host of ['127.0.0.1', '::1'])
    await listenBriefly(port, host).catch((error) => {
      if (isTaken(error)) throw error;
    });
  return port;
}

/** Runs `listen` on PORT or, if it isn't set, on the first free port. */
export async function onFreePort(listen) {
  const wanted = process.env.PORT;
  if (wanted && !(Number(wanted) > 0 && Number(wanted) < 65536)) {
    giveUp(`PORT must be a number from 1 to 65535, not "${wanted}".`);
  }
  for (let port = Number(wanted || FIRST_PORT); ; port += 1) {
    try {
      await tryPort(port);
      return await listen(port);
    } catch (error) {
      if (!isTaken(error)) throw error;
      if (wanted) giveUp(`Port ${port} is taken or reserved. Choose another with PORT, or leave PORT out.`);
    }
  }
}
