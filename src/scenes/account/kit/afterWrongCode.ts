import type { RefObject } from 'react';

/**
 * A wrong code stays in its field, to be corrected. Whatever is typed into it as it stands begins the next one. Once it has
 * been changed it is forgotten: the same digits can be part of a password.
 */
export function afterWrongCode(typed: string, wrong: RefObject<string>): string {
  const code = wrong.current;
  const added = typed.length - code.length;
  // Where the cursor has stood. Where several places fit, it was most likely at an end.
  const place = [code.length, ...[...code].keys()].find(
    (at) => typed === code.slice(0, at) + typed.slice(at, at + added) + code.slice(at),
  );
  if (place === undefined) wrong.current = '';
  else if (added) return typed.slice(place, place + added);
  return typed;
}
