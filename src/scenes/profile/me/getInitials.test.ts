import { expect, test } from 'vitest';
import { getInitials } from './getInitials';

test.each([
  ['asha', 'A'],
  ['Asha Devi rao', 'AR'],
  [' Asha  Rao ', 'AR'],
  ['आशा राव', 'आर'],
  ['😀 Asha', '😀A'],
])('returns the initials of "%s": "%s"', (name, initials) => expect(getInitials(name)).toBe(initials));

test('returns no initials for a blank name', () => expect(getInitials(' ')).toBe(''));
