import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './commands.mjs';

// The one without windows comes first: journeys take a third less of the processor's time with it.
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

/** The browser for the journeys: the one named by CHROMIUM_PATH, or the first on the PATH. */
export function findChromium() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram);
}

/** Finds Chromium, or installs it where that needs no question. */
export async function requireChromium() {
  const found = findChromium();
  if (found) return found;

  const apt = (...args) =>
    run('apt-get', ['-qq', '-o', 'DPkg::Lock::Timeout=300', ...args], { DEBIAN_FRONTEND: 'noninteractive' });
  if (process.getuid?.() === 0 && isProgram('/usr/bin/apt-get')) {
    console.log('Installing Chromium ...');
    await apt('update');
    const { ok, output } = await apt('install', '--no-install-recommends', '-y', 'chromium-headless-shell');
    if (!ok) throw new Error(`${output}\nChromium could not be installed; apt-get says why above.`);
    return findChromium();
  }
  throw new Error('The journeys need Chromium: install it, or name its program in CHROMIUM_PATH.');
}
