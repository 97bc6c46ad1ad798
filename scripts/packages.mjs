import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { findMissingPatches } from '../phone/patches.mjs';
import { exitWithError, PROJECT, runNpm } from './commands.mjs';

const readPackages = (file) => JSON.parse(readFileSync(join(PROJECT, file), 'utf8')).packages;

function areLockedPackagesInstalled() {
  const lockedPackages = readPackages('package-lock.json');
  const installedPackages = readPackages('node_modules/.package-lock.json');
  return Object.entries(lockedPackages).every(
    ([path, { version, optional }]) =>
      // Optional packages may be missing, because many are for other systems. The empty path is the project itself.
      path === '' || (installedPackages[path] ? installedPackages[path].version === version : optional),
  );
}

async function runNpmOrExit(...args) {
  const { ok, output } = await runNpm(args);
  if (!ok) exitWithError(`${output}\nThe packages could not be installed. The reason is above.`);
}

export async function installPackages() {
  const isFirstInstall = !existsSync(join(PROJECT, 'node_modules/.package-lock.json'));
  if (isFirstInstall || !areLockedPackagesInstalled()) {
    console.log(isFirstInstall ? 'Installing packages (a minute or two, once) ...' : 'Updating packages ...');
    // Without --include=dev, npm leaves out the build and test tools if its settings or the shell say "production".
    await runNpmOrExit(...(isFirstInstall ? ['ci'] : ['install', '--no-save']), '--include=dev');
  }
  // npm patches the packages after each install, unless scripts are turned off.
  if (findMissingPatches().length) await runNpmOrExit('run', 'postinstall');
}
