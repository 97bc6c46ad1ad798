import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { runCommand, runTool } from './commands.mjs';

// The headless shell comes first, because the end-to-end tests take a third less CPU time with it.
const EXECUTABLE_NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
];

function isExecutable(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** Returns CHROMIUM_PATH or, if that isn't set, the path of the first browser on the PATH. */
function findExecutablePath() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return EXECUTABLE_NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(isExecutable);
}

/** Resolves with true if the browser starts and can play the sample videos. Some browsers lack the codecs. */
async function checkVideoSupport(options) {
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

/** Returns the `launch` options for an installed browser that plays the sample videos, if there is one. */
async function findLaunchOptions() {
  const executablePath = findExecutablePath();
  if (executablePath && (await checkVideoSupport({ executablePath }))) return { executablePath };
  if (process.env.CHROMIUM_PATH)
    throw new Error('CHROMIUM_PATH must point to a browser that starts and plays H.264 videos.');
  // Playwright can find Chrome and its own browser even if they aren't on the PATH.
  for (const channel of ['chrome', 'chromium']) if (await checkVideoSupport({ channel })) return { channel };
}

async function installBrowser() {
  const canUseApt = process.getuid?.() === 0 && isExecutable('/usr/bin/apt-get');
  if (canUseApt) {
    const runApt = (...args) =>
      runCommand('apt-get', ['-qq', '-o', 'DPkg::Lock::Timeout=300', ...args], {
        DEBIAN_FRONTEND: 'noninteractive',
      });
    await runApt('update');
    const aptResult = await runApt('install', '--no-install-recommends', '-y', 'chromium-headless-shell');
    if (aptResult.ok) return aptResult;
  }
  // Installing Playwright's own browser doesn't need root, but only root can install missing system libraries.
  const extraArgs = canUseApt ? ['--with-deps'] : [];
  // --no-shell skips the headless shell, because the `chromium` channel uses the full browser.
  return runTool('@playwright/test/cli.js', ['install', 'chromium', '--no-shell', ...extraArgs]);
}

/** Returns the `launch` options for a browser that plays the sample videos. Installs one if there is none. */
export async function ensureBrowser() {
  const existingOptions = await findLaunchOptions();
  if (existingOptions) return existingOptions;

  console.log('Installing Chromium ...');
  const { output } = await installBrowser();
  const newOptions = await findLaunchOptions();
  if (newOptions) return newOptions;
  throw new Error(
    `${output}\nThis needs Chrome or Chromium, which couldn't be installed. The reason is above. ` +
      'Install one of them yourself, or set CHROMIUM_PATH to its executable.',
  );
}
