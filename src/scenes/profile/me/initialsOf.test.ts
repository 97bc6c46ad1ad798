import { expect, test } from 'vitest';
import { initialsOf } from './initialsOf';

test.each([
  ['asha', 'A'],
  ['Asha Devi rao', 'AR'],
  [' Asha  Rao ', 'AR'],
  ['आशा राव', 'आर'],
  ['😀 Asha', '😀A'],
  [' ', ''],
])('shortens "%s" to "%s"', (name, initials) => expect(initialsOf(name)).toBe(initials));
