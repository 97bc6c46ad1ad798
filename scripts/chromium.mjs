import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run, runTool } from './commands.mjs';

// The headless shell comes first: it saves a third of the CPU time of the end-to-end tests.
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
];

function isProgram(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** Returns the browser named by CHROMIUM_PATH, or the first on the PATH. */
export function findChromium() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram);
}

/** Whether the browser starts and plays the sample videos. On some systems, it lacks the codecs. */
async function isFit(options) {
  const { chromium } = await import('@playwright/test');
  try {
    const browser = await chromium.launch(options);
    const page = await browser.newPage();
    const plays = await page.evaluate(() =>
      MediaSource.isTypeSupported('video/mp4; codecs="avc1.4d401e,mp4a.40.2"'),
    );
    await browser.close();
    return plays;
  } catch {
    return false;
  }
}

async function findBrowser() {
  const executablePath = findChromium();
  if (executablePath && (await isFit({ executablePath }))) return { executablePath };
  if (process.env.CHROMIUM_PATH)
    throw new Error('CHROMIUM_PATH must point to a browser that starts and plays H.264 videos.');
  // Playwright knows where Chrome installs itself, and where its own browser is.
  for (const channel of ['chrome', 'chromium']) if (await isFit({ channel })) return { channel };
}

async function installBrowser() {
  const mayUseApt = process.getuid?.() === 0 && isProgram('/usr/bin/apt-get');
  if (mayUseApt) {
    const apt = (...args) =>
      run('apt-get', ['-qq', '-o', 'DPkg::Lock::Timeout=300', ...args], {
        DEBIAN_FRONTEND: 'noninteractive',
      });
    await apt('update');
    const debians = await apt('install', '--no-install-recommends', '-y', 'chromium-headless-shell');
    if (debians.ok) return debians;
  }
  // Playwright's own browser needs no root, but only root can install system libraries that it lacks.
  const more = mayUseApt ? ['--with-deps'] : [];
  return runTool('@playwright/test/cli.js', ['install', 'chromium', '--no-shell', ...more]);
}

/** Returns the `launch` options for a browser that Playwright can use. Installs one if there is none. */
export async function requireBrowser() {
  const found = await findBrowser();
  if (found) return found;

  console.log('Installing Chromium ...');
  const { output } = await installBrowser();
  const installed = await findBrowser();
  if (installed) return installed;
  throw new Error(
    `${output}\nThe end-to-end tests need Chrome or Chromium, and none could be installed; the reason is above. ` +
      'Install one yourself, or set CHROMIUM_PATH to its executable.',
  );
}
