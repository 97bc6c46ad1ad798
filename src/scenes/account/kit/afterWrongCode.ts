import type { RefObject } from 'react';

/**
 * A wrong code stays in its field, to be corrected. Whatever is added to it as it stands begins the next one. Once it has
 * been changed it is forgotten: the same digits can be part of a password.
 */
export function afterWrongCode(typed: string, wrong: RefObject<string>): string {
  if (!typed.includes(wrong.current)) wrong.current = '';
  return typed === wrong.current ? typed : typed.replace(wrong.current, '');
}
