import { once } from 'node:events';
import { createServer } from 'node:net';
import { giveUp } from './commands.mjs';

const FIRST_PORT = 4100;

/** Fails when the port is taken. Port 0 finds any free one. */
export async function tryPort(wanted) {
  const server = createServer().listen(wanted);
  await once(server, 'listening');
  const { port } = server.address();
  server.close();
  return port;
}

/** Runs `listen` on PORT, or on the first free port when none is asked for. */
export async function onFreePort(listen) {
  const wanted = process.env.PORT;
  if (wanted && !(Number(wanted) > 0 && Number(wanted) < 65536)) {
    giveUp(`PORT must be a number from 1 to 65535, and it is "${wanted}".`);
  }
  for (let port = Number(wanted || FIRST_PORT); ; port += 1) {
    try {
      return await listen(port);
    } catch (error) {
      if (error.code !== 'EADDRINUSE') throw error;
      if (wanted) giveUp(`Port ${port} is taken. Choose another with PORT, or leave PORT out.`);
    }
  }
}
