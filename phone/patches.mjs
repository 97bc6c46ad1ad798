import { readdirSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join, resolve } from 'node:path';

const PROJECT = resolve(import.meta.dirname, '..');
const require = createRequire(import.meta.url);

/**
 * Returns the patches that are missing from the installed packages. npm doesn't apply them if it isn't allowed to run
 * scripts. Among other things, the patches make the Android build work, and keep sign-in codes out of the phone's log.
 */
export function findMissingPatches() {
  // Loaded here, because patch-package may not be installed yet when this module loads.
  const { executeEffects } = require('patch-package/dist/patch/apply');
  const { parsePatchFile } = require('patch-package/dist/patch/parse');
  const { reversePatch } = require('patch-package/dist/patch/reverse');

  const canApply = (changes) => {
    try {
      executeEffects(changes, { dryRun: true, cwd: PROJECT });
      return true;
    } catch {
      return false;
    }
  };
  return readdirSync(join(PROJECT, 'patches')).filter((name) => {
    const changes = parsePatchFile(readFileSync(join(PROJECT, 'patches', name), 'utf8'));
    // An applied patch can be reversed, but not applied again.
    return canApply(changes) || !canApply(reversePatch(changes));
  });
}
