import './requireNode.mjs';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { requireBrowser } from './chromium.mjs';
import { giveUp, PROJECT } from './commands.mjs';
import { installPackages } from './packages.mjs';
import { openUnwatchedPage } from './unwatchedPage.mjs';
import { buildWebApp } from './webApp.mjs';

// A basic phone is about four times slower than a desktop computer.
const SLOWDOWN = 4;

const PHONE = { width: 375, height: 812 };

/** The tools for the benchmarks in bench/. Without `entry`, they open the app itself. */
function createBench(browser, startSampleServer) {
  // Built and served once per run, so that all benchmarks use the same app, and none waits until its files are packed.
  const servers = new Map();
  const start = async (entry) => startSampleServer({ webRoot: await buildWebApp({ entry }), quiet: true });
  const serverOf = (entry) => servers.get(entry) ?? servers.set(entry, start(entry)).get(entry);

  /** Opens a build in a fresh, slow browser. */
  async function withPage({ entry, slowdown = SLOWDOWN }, work) {
    const { url } = await serverOf(entry);
    const context = await browser.newContext({ viewport: PHONE, hasTouch: true });
    try {
      const page = await context.newPage();
      const devTools = await context.newCDPSession(page);
      await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
      return await work(page, url);
    } finally {
      await context.close();
    }
  }

  /** The same for benchmarks of the startup itself. */
  async function withUnwatchedPage({ entry }, work) {
    const { url } = await serverOf(entry);
    const page = await openUnwatchedPage(browser, { ...PHONE, slowdown: SLOWDOWN });
    try {
      return await work(page, url);
    } finally {
      await page.close();
    }
  }

  const close = async () => {
    for (const server of servers.values()) await (await server).close();
  };
  return { withPage, withUnwatchedPage, close };
}

try {
  await installPackages();
  const { chromium } = await import('@playwright/test');
  const { startSampleServer } = await import('../sample-server/server.mjs');
  const browser = await chromium.launch(await requireBrowser());
  const bench = createBench(browser, startSampleServer);

  // Each file in bench/ is one benchmark: a `title`, and `measure(bench)`, which resolves with a line of text. An
  // argument selects the files with that word in their name.
  const [word = ''] = process.argv.slice(2);
  const files = readdirSync(join(PROJECT, 'bench')).filter((file) => file.includes(word));
  for (const file of files.sort()) {
    const { title, measure } = await import(`../bench/${file}`);
    console.log(`${title}: ${await measure(bench)}`);
  }
  await bench.close();
  await browser.close();
} catch (error) {
  giveUp(error.message);
}
