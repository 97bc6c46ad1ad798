import { expect, test } from 'vitest';
import { replaceWrongCode } from './replaceWrongCode';

test.each([
  ['a new code typed after the wrong one', ['1234564', '48'], '48'],
  ['a new code typed before the field updates', ['1234564', '12345648'], '48'],
  ['a digit typed in the middle of the wrong code', ['1237456'], '7'],
  ['a digit typed next to the same digit', ['1233456'], '3'],
  ['a code with the same end pasted after the wrong one', ['123456987656'], '987656'],
  ['a code with the same start pasted before the wrong one', ['198765123456'], '198765'],
  ['a code pasted into the middle of the wrong one', ['123987650456'], '987650'],
  ['a typed space, which the field removes', ['123456'], '123456'],
  ['a corrected last digit', ['12345', '123457'], '123457'],
  ['a password that starts with the same digits', ['', '123456', '123456a'], '123456a'],
])('determines the text that replaces a wrong code: %s', (_case, typedValues, expected) => {
  const wrongCode = { current: '123456' };
  expect(typedValues.map((typed) => replaceWrongCode(typed, wrongCode)).at(-1)).toBe(expected);
});
