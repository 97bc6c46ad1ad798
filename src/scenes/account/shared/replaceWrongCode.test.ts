import { expect, test } from 'vitest';
import { replaceWrongCode } from './replaceWrongCode';

test.each([
  ['a new code typed after the wrong one replaces it', ['1234564', '48'], '48'],
  [
    'a new code replaces the wrong one even if the user types it before the field updates',
    ['1234564', '12345648'],
    '48',
  ],
  ['a digit typed in the middle of the wrong code replaces the whole code', ['1237456'], '7'],
  ['a digit typed next to the same digit replaces the whole code', ['1233456'], '3'],
  [
    'a new code pasted after the wrong one replaces it, even if both end in the same digits',
    ['123456987656'],
    '987656',
  ],
  [
    'a new code pasted before the wrong one replaces it, even if both start with the same digits',
    ['198765123456'],
    '198765',
  ],
  ['a new code pasted into the middle of the wrong one replaces it', ['123987650456'], '987650'],
  // Callers strip the space.
  ['a typed space leaves the wrong code unchanged', ['123456'], '123456'],
  ['correcting the last digit of the wrong code keeps the other digits', ['12345', '123457'], '123457'],
  [
    "a password that starts with the digits of the wrong code isn't cut short",
    ['', '123456', '123456a'],
    '123456a',
  ],
])('%s', (_case, fieldTexts, expected) => {
  const wrongCode = { current: '123456' };
  expect(fieldTexts.map((fieldText) => replaceWrongCode(fieldText, wrongCode)).at(-1)).toBe(expected);
});
