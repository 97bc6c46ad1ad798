import './requireNode.mjs';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { ensureBrowser } from './chromium.mjs';
import { exitWithError, PROJECT } from './commands.mjs';
import { installPackages } from './packages.mjs';
import { openUninstrumentedPage } from './uninstrumentedPage.mjs';
import { buildWebApp } from './webApp.mjs';

// A basic phone is about four times slower than a desktop computer.
const SLOWDOWN = 4;

const PHONE_SIZE = { width: 375, height: 812 };

/**
 * Returns functions that open the app for the benchmarks in bench/. If `entry` is set, they open the `App` component of
 * that file instead.
 */
function createBench(browser, startSampleServer) {
  // Each build has one server for all benchmarks, because a new server first has to compress the files.
  const servers = new Map();
  const startServer = async (entry) =>
    startSampleServer({ webRoot: await buildWebApp({ entry }), quiet: true });
  const getServer = (entry) => {
    if (!servers.has(entry)) servers.set(entry, startServer(entry));
    return servers.get(entry);
  };

  /** Calls `callback` with a new page and the app's address. By default, the CPU is as slow as on a basic phone. */
  async function withPage({ entry, slowdown = SLOWDOWN }, callback) {
    const { url } = await getServer(entry);
    const context = await browser.newContext({ viewport: PHONE_SIZE, hasTouch: true });
    try {
      const page = await context.newPage();
      const devTools = await context.newCDPSession(page);
      await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
      return await callback(page, url);
    } finally {
      await context.close();
    }
  }

  /** Like `withPage`, but without Playwright's overhead, for benchmarks that measure startup time. */
  async function withUninstrumentedPage({ entry }, callback) {
    const { url } = await getServer(entry);
    const page = await openUninstrumentedPage(browser, { ...PHONE_SIZE, slowdown: SLOWDOWN });
    try {
      return await callback(page, url);
    } finally {
      await page.close();
    }
  }

  const close = async () => {
    for (const server of servers.values()) await (await server).close();
  };
  return { withPage, withUninstrumentedPage, close };
}

try {
  await installPackages();
  const { chromium } = await import('@playwright/test');
  const { startSampleServer } = await import('../sample-server/server.mjs');
  const launchOptions = await ensureBrowser();
  const browser = await chromium.launch(launchOptions);
  const bench = createBench(browser, startSampleServer);

  // Each file in bench/ exports a `title`, and `measure(bench)`, which resolves with the result as a line of text. To
  // run only some of the files, pass part of their name: `npm run bench -- home`.
  const [nameFilter = ''] = process.argv.slice(2);
  const files = readdirSync(join(PROJECT, 'bench')).filter((file) => file.includes(nameFilter));
  for (const file of files.sort()) {
    const { title, measure } = await import(`../bench/${file}`);
    console.log(`${title}: ${await measure(bench)}`);
  }
  await bench.close();
  await browser.close();
} catch (error) {
  exitWithError(error.message);
}
