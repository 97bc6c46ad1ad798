import './requireNode.mjs';
import { parseArgs } from 'node:util';
import { exitWithError } from './commands.mjs';
import { startDevApp } from './devApp.mjs';
import { installPackages } from './packages.mjs';
import { requireFreePort, withFreePort } from './ports.mjs';
import { buildWebApp } from './webApp.mjs';

async function startBuiltApp() {
  const webRoot = await buildWebApp();
  const { startSampleServer } = await import('../sample-server/server.mjs');
  return withFreePort((port) => startSampleServer({ port, webRoot, variant: process.env.SERVER_VARIANT }));
}

const { values } = parseArgs({ options: { dev: { type: 'boolean', default: false } } });
try {
  // If PORT is in use, fail now rather than after the build.
  await withFreePort(requireFreePort);
  await installPackages();
  const { url, close } = values.dev ? await startDevApp() : await startBuiltApp();
  console.log(`\nStrimzo is ready: ${url}`);
  console.log('Text messages and emails, such as your sign-in code, appear here.\n');
  // Import this late, because old versions of Node.js can't load it, and would fail before `requireNode.mjs` runs.
  const { findSettingWarnings } = await import('../phone/settings.mjs');
  for (const warning of findSettingWarnings()) console.warn(`${warning}\n`);

  const stop = async () => {
    await close();
    process.exit(0);
  };
  process.once('SIGINT', stop);
  process.once('SIGTERM', stop);
} catch (error) {
  exitWithError(error.message);
}
