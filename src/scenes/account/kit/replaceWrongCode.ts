import type { RefObject } from 'react';

/**
 * Returns what a field shows after the user has typed. A wrong code stays in its field to be corrected, but text added
 * to it starts the next code. Once the wrong code has been edited, it is forgotten, as a password may contain the same
 * digits.
 */
export function replaceWrongCode(typed: string, wrong: RefObject<string>): string {
  const code = wrong.current;
  const added = typed.length - code.length;
  // The position of the cursor. If several fit, it was most likely at one of the ends.
  const place = [code.length, ...[...code].keys()].find(
    (at) => typed === code.slice(0, at) + typed.slice(at, at + added) + code.slice(at),
  );
  if (place === undefined) wrong.current = '';
  else if (added) return typed.slice(place, place + added);
  return typed;
}
