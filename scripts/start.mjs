import './requireNode.mjs';
import { parseArgs } from 'node:util';
import { giveUp } from './commands.mjs';
import { startDevApp } from './devApp.mjs';
import { installPackages } from './packages.mjs';
import { buildWebApp } from './webApp.mjs';

const FIRST_PORT = 4100;

/** Runs `listen` on PORT, or on the first free port when none is asked for. */
async function onFreePort(listen) {
  const wanted = process.env.PORT;
  if (wanted && !/^\d{1,5}$/.test(wanted)) giveUp(`PORT must be a number, and it is "${wanted}".`);
  for (let port = Number(wanted || FIRST_PORT); ; port += 1) {
    try {
      return await listen(port);
    } catch (error) {
      if (error.code !== 'EADDRINUSE') throw error;
      if (wanted) giveUp(`Port ${port} is taken. Choose another with PORT, or leave PORT out.`);
    }
  }
}

async function startBuiltApp() {
  const webRoot = await buildWebApp({
    onBuild: () => console.log('Building the app (under a minute) ...'),
  });
  const { startSampleServer } = await import('../sample-server/server.mjs');
  return onFreePort((port) => startSampleServer({ port, webRoot }));
}

const { values } = parseArgs({ options: { dev: { type: 'boolean', default: false } } });
try {
  await installPackages();
  const { url, close } = values.dev ? await startDevApp(onFreePort) : await startBuiltApp();
  console.log(`\nStrimzo is ready: ${url}\n`);

  const stop = async () => {
    await close();
    process.exit(0);
  };
  process.once('SIGINT', stop);
  process.once('SIGTERM', stop);
} catch (error) {
  giveUp(error.message);
}
