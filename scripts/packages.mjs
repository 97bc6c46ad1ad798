import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { findMissingPatches } from '../phone/patches.mjs';
import { giveUp, PROJECT, runNpm } from './commands.mjs';

const readPackages = (file) => JSON.parse(readFileSync(join(PROJECT, file), 'utf8')).packages;

function packagesAreCurrent() {
  const wanted = readPackages('package-lock.json');
  const installed = readPackages('node_modules/.package-lock.json');
  return Object.entries(wanted).every(
    ([path, { version, optional }]) =>
      // Optional packages are often for another system. The empty path is the project itself.
      path === '' || (installed[path] ? installed[path].version === version : optional),
  );
}

/** Runs npm, and exits if it fails. */
async function callNpm(...args) {
  const { ok, output } = await runNpm(args);
  if (!ok) giveUp(`${output}\nThe packages could not be installed; npm says why above.`);
}

export async function installPackages() {
  const isFresh = !existsSync(join(PROJECT, 'node_modules/.package-lock.json'));
  if (isFresh || !packagesAreCurrent()) {
    console.log(isFresh ? 'Installing packages (a minute or two, once) ...' : 'Updating packages ...');
    // If the shell or npm's settings say "production", npm would leave out the packages that build and test the app.
    await callNpm(...(isFresh ? ['ci'] : ['install', '--no-save']), '--include=dev');
  }
  // npm patches the packages after each install, unless scripts are turned off.
  if (findMissingPatches().length) await callNpm('run', 'postinstall');
}
