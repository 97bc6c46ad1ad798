import './requireNode.mjs';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { requireBrowser } from './chromium.mjs';
import { giveUp, PROJECT } from './commands.mjs';
import { installPackages } from './packages.mjs';
import { openUnwatchedPage } from './unwatchedPage.mjs';
import { buildWebApp } from './webApp.mjs';

// A plain phone has about a quarter of a desk computer's speed.
const SLOWDOWN = 4;

const PHONE = { width: 375, height: 812 };

/** What the measures in bench/ work with. Without `entry` the build is the app itself. */
function createBench(browser, startSampleServer) {
  // Built and served once per run, so that all runs measure the same app, and none waits until its files are packed.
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

  /** The same for measures of the start itself. */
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

  // Every file in bench/ is one measure: a `title`, and `measure(bench)`, which answers with a line of text. A word on
  // the command line chooses those with it in their name.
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
