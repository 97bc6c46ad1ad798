import { readdirSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join, resolve } from 'node:path';

const PROJECT = resolve(import.meta.dirname, '..');
const require = createRequire(import.meta.url);

/**
 * The patches that the installed packages lack, for instance since npm may run no scripts here. An app built without
 * them works, but writes codes of the sign-in to the phone's log.
 */
export function missingPatches() {
  // What applies the patches judges them, too. It is a package itself, and not there before the others are.
  const { executeEffects } = require('patch-package/dist/patch/apply');
  const { parsePatchFile } = require('patch-package/dist/patch/parse');
  const { reversePatch } = require('patch-package/dist/patch/reverse');

  const fits = (changes) => {
    try {
      executeEffects(changes, { dryRun: true, cwd: PROJECT });
      return true;
    } catch {
      return false;
    }
  };
  return readdirSync(join(PROJECT, 'patches')).filter((name) => {
    const changes = parsePatchFile(readFileSync(join(PROJECT, 'patches', name), 'utf8'));
    return fits(changes) || !fits(reversePatch(changes));
  });
}
