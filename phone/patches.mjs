import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';

const PROJECT = resolve(import.meta.dirname, '..');

// Like patch-package, this does not mind spaces at the ends of lines, nor the line ends of Windows.
const withoutSpacesAtEnds = (text) => text.replace(/[ \t\r]+$/gm, '');

/** What a place of a file reads like before the patch, with the lines marked "-", or after it, with those marked "+". */
function textAt(place, mark) {
  const lines = place.split('\n').filter((line) => line.startsWith(' ') || line.startsWith(mark));
  return withoutSpacesAtEnds(lines.map((line) => line.slice(1)).join('\n'));
}

function isMended(project, change) {
  const [, name] = /^ a\/(.+) b\//.exec(change);
  const file = join(project, name);
  const text = existsSync(file) ? withoutSpacesAtEnds(readFileSync(file, 'utf8')) : '';
  const [, ...places] = change.split(/^@@.*\n/m);
  return places.every((place) => {
    const before = textAt(place, '-');
    const after = textAt(place, '+');
    // A file whose last lines are to go has the others already. One that has got new last lines keeps the others.
    return text.includes(after) && (after.includes(before) || !text.includes(before));
  });
}

/**
 * The patches that the installed packages lack, for instance since npm may run no scripts here. An app built without
 * them works, but writes codes of the sign-in to the phone's log.
 */
export const missingPatches = (project = PROJECT) =>
  readdirSync(join(project, 'patches')).filter((name) => {
    const [, ...changes] = readFileSync(join(project, 'patches', name), 'utf8').split(/^diff --git/m);
    return !changes.every((change) => isMended(project, change));
  });
