import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import util from 'node:util';
import { announceBuild, PROJECT, QUIET_EXPO, runTool } from './commands.mjs';

const BUILDS = join(PROJECT, '.cache/web');
// Several builds may be in use at once: for other branches, other developers and the benchmarks.
const KEPT_BUILDS = 12;
const HOUR = 60 * 60 * 1000;

// What a build is made from, including everything in these folders.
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

function filesOf(path) {
  if (!existsSync(join(PROJECT, path))) return [];
  if (!statSync(join(PROJECT, path)).isDirectory()) return [path];
  return readdirSync(join(PROJECT, path))
    .sort()
    .flatMap((name) => filesOf(join(path, name)));
}

/** Returns this process's settings, except those that the build reads from .env anyway: `npm test` loads that file. */
function ownSettings() {
  const isOnlyFile = !INPUTS.some((name) => name.startsWith('.env.') && existsSync(join(PROJECT, name)));
  const fromFile = isOnlyFile ? util.parseEnv(readFileSync(join(PROJECT, '.env'), 'utf8')) : {};
  return Object.entries(process.env).filter(
    ([name, value]) => name.startsWith('EXPO_PUBLIC_') && value !== fromFile[name],
  );
}

function fingerprint(entry) {
  const hash = createHash('sha256');
  const settings = ownSettings();
  hash.update(JSON.stringify([entry, settings.sort()]));
  for (const file of [...INPUTS, ...(entry ? [dirname(entry)] : [])].flatMap(filesOf)) {
    if (/\.test\.tsx?$/.test(file)) continue;
    hash.update(file).update(readFileSync(join(PROJECT, file)));
  }
  return hash.digest('hex').slice(0, 16);
}

function removeOldBuilds() {
  readdirSync(BUILDS)
    .map((name) => ({ folder: join(BUILDS, name), usedAt: statSync(join(BUILDS, name)).mtimeMs }))
    .sort((a, b) => b.usedAt - a.usedAt)
    .slice(KEPT_BUILDS)
    .filter(({ usedAt }) => Date.now() - usedAt > HOUR)
    .forEach(({ folder }) => rmSync(folder, { recursive: true, force: true }));
}

/** Moves a build to its place, unless another run was faster. */
async function move(build, folder) {
  for (let tries = 1; !existsSync(folder); tries++)
    try {
      renameSync(build, folder);
    } catch (error) {
      // Windows can't move a folder while a virus scanner checks its new files.
      if (tries === 100) throw error;
      await wait(100);
    }
  rmSync(build, { recursive: true, force: true });
}

/**
 * Builds the web app, or finds an existing build of the same sources.
 * @param {{ entry?: string }} [options] `entry` is a file whose `App` replaces the app.
 * @returns {Promise<string>} the folder to serve
 */
export async function buildWebApp({ entry = process.env.STRIMZO_ENTRY ?? '' } = {}) {
  const folder = join(BUILDS, fingerprint(entry));
  if (existsSync(folder)) {
    utimesSync(folder, new Date(), new Date());
    return folder;
  }

  announceBuild(entry || 'the app');
  // Built in its own folder and moved when complete, so that nobody gets half a build.
  const unfinished = `${folder}-${process.pid}`;
  const { ok, output } = await runTool(
    'expo/bin/cli',
    ['export', '--platform', 'web', '--output-dir', unfinished],
    { ...QUIET_EXPO, STRIMZO_ENTRY: entry },
  );
  if (!ok) {
    rmSync(unfinished, { recursive: true, force: true });
    throw new Error(`${output}\nThe browser app could not be built; the reason is above.`);
  }
  await move(unfinished, folder);
  removeOldBuilds();
  return folder;
}
