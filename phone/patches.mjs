import { readdirSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';

const PROJECT = resolve(import.meta.dirname, '..');

/** What a place of the file reads like once it is mended: the lines that the patch keeps or adds. */
const mendedLines = (place) =>
  place
    .split('\n')
    .filter((line) => /^[ +]/.test(line))
    .map((line) => line.slice(1))
    .join('\n');

function isMended(change) {
  const [, file] = /^\+\+\+ b\/(.+)/m.exec(change);
  const text = readFileSync(join(PROJECT, file), 'utf8');
  const [, ...places] = change.split(/^@@.*\n/m);
  return places.every((place) => text.includes(mendedLines(place)));
}

/**
 * The patches that the installed packages lack, for instance since npm may run no scripts here. An app built without
 * them works, but writes codes of the sign-in to the phone's log.
 */
export const missingPatches = () =>
  readdirSync(join(PROJECT, 'patches')).filter((name) => {
    const [, ...changes] = readFileSync(join(PROJECT, 'patches', name), 'utf8').split(/^diff --git/m);
    return !changes.every(isMended);
  });
