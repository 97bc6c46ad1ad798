import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
// Old versions of Node.js have no `parseEnv`. Importing it by name would fail before `requireNode.mjs` runs.
import util from 'node:util';
import { announceBuild, bundleApp, PROJECT } from './commands.mjs';

const BUILDS = join(PROJECT, '.cache/web');
// Several builds can be in use at the same time, for example for different branches and benchmarks.
const MIN_KEPT_BUILDS = 12;
const HOUR = 60 * 60 * 1000;

// The files and folders that a build depends on. The lockfile stands for the installed packages.
const INPUTS = [
  'src',
  'index.ts',
  'public',
  'app.json',
  'app.config.ts',
  'metro.config.js',
  'tsconfig.json',
  'package.json',
  'package-lock.json',
  '.env',
  '.env.local',
  '.env.production',
  '.env.production.local',
];

function listFiles(path) {
  if (!existsSync(join(PROJECT, path))) return [];
  if (!statSync(join(PROJECT, path)).isDirectory()) return [path];
  return readdirSync(join(PROJECT, path))
    .sort()
    .flatMap((name) => listFiles(join(path, name)));
}

/**
 * Returns the environment variables that can change the build. Those that `npm test` has copied from .env only count if
 * there is also a file such as .env.local, because they override its values.
 */
function getBuildEnv() {
  const hasOnlyDotEnv = !INPUTS.some((name) => name.startsWith('.env.') && existsSync(join(PROJECT, name)));
  const dotEnvSettings = hasOnlyDotEnv ? util.parseEnv(readFileSync(join(PROJECT, '.env'), 'utf8')) : {};
  return Object.entries(process.env).filter(
    ([name, value]) => name.startsWith('EXPO_PUBLIC_') && value !== dotEnvSettings[name],
  );
}

function hashInputs(entry) {
  const hash = createHash('sha256');
  const settings = getBuildEnv();
  hash.update(JSON.stringify([entry, settings.sort()]));
  for (const file of [...INPUTS, ...(entry ? [dirname(entry)] : [])].flatMap(listFiles)) {
    if (/\.test\.tsx?$/.test(file)) continue;
    hash.update(file).update(readFileSync(join(PROJECT, file)));
  }
  return hash.digest('hex').slice(0, 16);
}

function removeOldBuilds() {
  readdirSync(BUILDS)
    .map((name) => ({ folder: join(BUILDS, name), usedAt: statSync(join(BUILDS, name)).mtimeMs }))
    .sort((a, b) => b.usedAt - a.usedAt)
    .slice(MIN_KEPT_BUILDS)
    .filter(({ usedAt }) => Date.now() - usedAt > HOUR)
    .forEach(({ folder }) => rmSync(folder, { recursive: true, force: true }));
}

/** Moves a finished build to its folder, or deletes it if another process has put the same build there. */
async function moveBuild(temporaryFolder, folder) {
  for (let attempt = 1; !existsSync(folder); attempt++)
    try {
      renameSync(temporaryFolder, folder);
    } catch (error) {
      // Windows can't move a folder while a virus scanner checks its new files.
      if (attempt === 100) throw error;
      await wait(100);
    }
  rmSync(temporaryFolder, { recursive: true, force: true });
}

/**
 * Builds the web app, or finds an existing build of the same sources.
 * @param {{ entry?: string }} [options] `entry` is a file whose `App` replaces the app.
 * @returns {Promise<string>} the folder to serve
 */
export async function buildWebApp({ entry = process.env.STRIMZO_ENTRY ?? '' } = {}) {
  const folder = join(BUILDS, hashInputs(entry));
  if (existsSync(folder)) {
    utimesSync(folder, new Date(), new Date());
    return folder;
  }

  announceBuild(entry || 'the app');
  // Build in a temporary folder, and then move the result, so that no other process uses an incomplete build.
  const temporaryFolder = `${folder}-${process.pid}`;
  const { ok, output } = await bundleApp(['export', '--platform', 'web', '--output-dir', temporaryFolder], {
    STRIMZO_ENTRY: entry,
  });
  if (!ok) {
    rmSync(temporaryFolder, { recursive: true, force: true });
    throw new Error(`${output}\nThe web app could not be built. The reason is above.`);
  }
  await moveBuild(temporaryFolder, folder);
  removeOldBuilds();
  return folder;
}
