import './requireNode.mjs';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { requireChromium } from './chromium.mjs';
import { giveUp, PROJECT } from './commands.mjs';
import { installPackages } from './packages.mjs';
import { buildWebApp } from './webApp.mjs';

const RUNS = 7;
// A plain phone has about a quarter of a desk computer's speed.
const SLOWDOWN = 4;

/** What the measures in bench/ work with. */
function createBench(browser, startSampleServer) {
  // Built once per run, so that all runs measure the same app.
  const builds = new Map();
  const buildOf = (entry) => builds.get(entry) ?? builds.set(entry, buildWebApp({ entry })).get(entry);

  /** Opens a build in a fresh, slow browser. Without `entry` it is the app itself. */
  async function withPage({ entry }, work) {
    const server = await startSampleServer({ webRoot: await buildOf(entry), quiet: true });
    const context = await browser.newContext({ viewport: { width: 375, height: 812 }, hasTouch: true });
    try {
      const page = await context.newPage();
      const devTools = await context.newCDPSession(page);
      await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
      return await work(page, server.url);
    } finally {
      await context.close();
      await server.close();
    }
  }

  /** The middle one of several runs of `work(page, url)`, each of which answers with a number. */
  async function median(options, work) {
    const values = [];
    while (values.length < RUNS) values.push(await withPage(options, work));
    return values.sort((a, b) => a - b)[(RUNS - 1) / 2];
  }
  return { withPage, median };
}

try {
  await installPackages();
  const { chromium } = await import('@playwright/test');
  const { startSampleServer } = await import('../sample-server/server.mjs');
  const browser = await chromium.launch({ executablePath: await requireChromium() });
  const bench = createBench(browser, startSampleServer);

  // Every file in bench/ is one measure: a `title`, and `measure(bench)`, which answers with a line of text. A word on
  // the command line chooses those with it in their name.
  const [word = ''] = process.argv.slice(2);
  const files = readdirSync(join(PROJECT, 'bench')).filter((file) => file.includes(word));
  for (const file of files.sort()) {
    const { title, measure } = await import(`../bench/${file}`);
    console.log(`${title}: ${await measure(bench)}`);
  }
  await browser.close();
} catch (error) {
  giveUp(error.message);
}
