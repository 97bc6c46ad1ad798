import './requireNode.mjs';
import { parseArgs } from 'node:util';
import { giveUp } from './commands.mjs';
import { startDevApp } from './devApp.mjs';
import { installPackages } from './packages.mjs';
import { onFreePort, tryPort } from './ports.mjs';
import { buildWebApp } from './webApp.mjs';

async function startBuiltApp() {
  const webRoot = await buildWebApp();
  const { startSampleServer } = await import('../sample-server/server.mjs');
  return onFreePort((port) => startSampleServer({ port, webRoot, variant: process.env.SERVER_VARIANT }));
}

const { values } = parseArgs({ options: { dev: { type: 'boolean', default: false } } });
try {
  // Fail now rather than after the build.
  await onFreePort(tryPort);
  await installPackages();
  const { url, close } = values.dev ? await startDevApp() : await startBuiltApp();
  console.log(`\nStrimzo is ready: ${url}`);
  console.log('Text messages and emails, such as your sign-in code, appear here.\n');
  // Old versions of Node.js can't load this module, and must get the message of `requireNode.mjs` first.
  const { findSettingWarnings } = await import('../phone/settings.mjs');
  for (const remark of findSettingWarnings()) console.warn(`${remark}\n`);

  const stop = async () => {
    await close();
    process.exit(0);
  };
  process.once('SIGINT', stop);
  process.once('SIGTERM', stop);
} catch (error) {
  giveUp(error.message);
}
