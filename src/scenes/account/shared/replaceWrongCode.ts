import type { RefObject } from 'react';

/**
 * Lets users type a new code without deleting the wrong one: returns only the added text. If they edit the wrong code
 * instead, returns the whole text, and forgets the code, so that it isn't cut out of a password later.
 */
export function replaceWrongCode(fieldText: string, wrongCode: RefObject<string>): string {
  const code = wrongCode.current;
  const addedLength = fieldText.length - code.length;
  // Where the text was added. If several positions match, prefers the end, then the start.
  const position = [code.length, ...[...code].keys()].find(
    (index) =>
      fieldText === code.slice(0, index) + fieldText.slice(index, index + addedLength) + code.slice(index),
  );
  if (position === undefined) wrongCode.current = '';
  else if (addedLength) return fieldText.slice(position, position + addedLength);
  return fieldText;
}
