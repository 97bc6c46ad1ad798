import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run, runTool } from './commands.mjs';

// The headless shell comes first, because the end-to-end tests take a third less CPU time with it.
const PROGRAM_NAMES = [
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

/** Returns the path in CHROMIUM_PATH, or that of the first browser on the PATH. */
export function findChromium() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return PROGRAM_NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram);
}

/** Resolves with true if the browser starts and can play the sample videos. Some browsers lack the codecs. */
async function checkIfVideosPlay(options) {
  const { chromium } = await import('@playwright/test');
  try {
    const browser = await chromium.launch(options);
    const page = await browser.newPage();
    const canPlay = await page.evaluate(() =>
      MediaSource.isTypeSupported('video/mp4; codecs="avc1.4d401e,mp4a.40.2"'),
    );
    await browser.close();
    return canPlay;
  } catch {
    return false;
  }
}

async function findBrowser() {
  const executablePath = findChromium();
  if (executablePath && (await checkIfVideosPlay({ executablePath }))) return { executablePath };
  if (process.env.CHROMIUM_PATH)
    throw new Error('CHROMIUM_PATH must point to a browser that starts and plays H.264 videos.');
  // Playwright also finds an installed Chrome, and its own browser, if they aren't on the PATH.
  for (const channel of ['chrome', 'chromium']) if (await checkIfVideosPlay({ channel })) return { channel };
}

async function installBrowser() {
  const canUseApt = process.getuid?.() === 0 && isProgram('/usr/bin/apt-get');
  if (canUseApt) {
    const runApt = (...args) =>
      run('apt-get', ['-qq', '-o', 'DPkg::Lock::Timeout=300', ...args], {
        DEBIAN_FRONTEND: 'noninteractive',
      });
    await runApt('update');
    const aptResult = await runApt('install', '--no-install-recommends', '-y', 'chromium-headless-shell');
    if (aptResult.ok) return aptResult;
  }
  // Playwright's own browser needs no root, but only root can install system libraries that it lacks.
  const extraArgs = canUseApt ? ['--with-deps'] : [];
  return runTool('@playwright/test/cli.js', ['install', 'chromium', '--no-shell', ...extraArgs]);
}

/** Returns the `launch` options for a browser that Playwright can use. Installs one if there is none. */
export async function requireBrowser() {
  const existingBrowser = await findBrowser();
  if (existingBrowser) return existingBrowser;

  console.log('Installing Chromium ...');
  const { output } = await installBrowser();
  const installedBrowser = await findBrowser();
  if (installedBrowser) return installedBrowser;
  throw new Error(
    `${output}\nThis needs Chrome or Chromium, which couldn't be installed. The reason is above. ` +
      'Install one of them yourself, or set CHROMIUM_PATH to its executable.',
  );
}
