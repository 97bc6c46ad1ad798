import { spawn } from 'node:child_process';
import { basename, resolve } from 'node:path';
import { coreCount } from './cores.mjs';

export const PROJECT = resolve(import.meta.dirname, '..');

/**
 * Runs a command in the project and collects its output.
 * @param {string} command
 * @param {string[]} args
 * @param {Record<string, string>} [env]
 * @param {(output: string) => void} [onOutput] gets the whole output so far, each time the command prints something
 * @returns {Promise<{ ok: boolean, output: string }>}
 */
export function runCommand(command, args, env = {}, onOutput = () => {}) {
  return new Promise((resolvePromise) => {
    const child = spawn(command, args, {
      cwd: PROJECT,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    const killChild = () => child.kill();
    process.once('exit', killChild);

    let output = '';
    for (const stream of [child.stdout, child.stderr])
      stream.setEncoding('utf8').on('data', (text) => onOutput((output += text)));
    child.on('error', (error) => (output += error.message));
    child.on('close', (code) => {
      process.off('exit', killChild);
      resolvePromise({ ok: code === 0, output });
    });
  });
}

/** Runs a tool from node_modules, such as `runTool('expo/bin/cli', ['export'])`. */
export const runTool = (script, args, env, onOutput) =>
  runCommand(process.execPath, [resolve(PROJECT, 'node_modules', script), ...args], env, onOutput);

/**
 * Runs npm. On Windows, `npm` is a shell script, which Node.js can't spawn. So if the path of npm's JavaScript file is
 * known, run that instead.
 */
export function runNpm(args) {
  const npmPath = process.env.npm_execpath ?? '';
  return basename(npmPath) === 'npm-cli.js'
    ? runCommand(process.execPath, [npmPath, ...args])
    : runCommand('npm', args);
}

export const announceBuild = (buildName) => console.log(`Building ${buildName} (a minute or two) ...`);

/** Environment variables that make Expo build without asking questions or sending requests. */
export const QUIET_EXPO_ENV = { CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };

/** Bundles the app with Expo. `npm test` runs several of these at the same time, so each only gets a few workers. */
export const bundleApp = (args, env) =>
  runTool('expo/bin/cli', [...args, '--max-workers', String(Math.min(coreCount, 4))], {
    ...QUIET_EXPO_ENV,
    ...env,
  });

export function exitWithError(message) {
  console.error(message);
  process.exit(1);
}
