import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { missingPatches } from '../phone/patches.mjs';
import { giveUp, PROJECT, runNpm } from './commands.mjs';

const readPackages = (file) => JSON.parse(readFileSync(join(PROJECT, file), 'utf8')).packages;

function packagesAreCurrent() {
  const wanted = readPackages('package-lock.json');
  const installed = readPackages('node_modules/.package-lock.json');
  return Object.entries(wanted).every(
    ([path, { version, optional }]) =>
      // Optional packages are often made for another system, and the project itself has the empty path.
      path === '' || (installed[path] ? installed[path].version === version : optional),
  );
}

/** Runs npm, and ends the program when that fails. */
async function callNpm(...args) {
  const { ok, output } = await runNpm(args);
  if (!ok) giveUp(`${output}\nThe packages could not be installed; npm says why above.`);
}

export async function installPackages() {
  const isFresh = !existsSync(join(PROJECT, 'node_modules/.package-lock.json'));
  if (isFresh || !packagesAreCurrent()) {
    console.log(isFresh ? 'Installing packages (a minute or two, once) ...' : 'Updating packages ...');
    // Where the shell or npm's settings speak of production, npm would leave out what builds and tests the app.
    await callNpm(...(isFresh ? ['ci'] : ['install', '--no-save']), '--include=dev');
  }
  // npm patches the packages after each install, unless it was told to run no scripts.
  if (missingPatches().length) await callNpm('run', 'postinstall');
}
