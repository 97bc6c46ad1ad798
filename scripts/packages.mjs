import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { giveUp, PROJECT, run } from './commands.mjs';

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

export async function installPackages() {
  const isFresh = !existsSync(join(PROJECT, 'node_modules/.package-lock.json'));
  if (!isFresh && packagesAreCurrent()) return;

  console.log(isFresh ? 'Installing packages (a minute or two, once) ...' : 'Updating packages ...');
  const { ok, output } = await run('npm', isFresh ? ['ci'] : ['install', '--no-save']);
  if (!ok) giveUp(`${output}\nThe packages could not be installed; npm says why above.`);
}
