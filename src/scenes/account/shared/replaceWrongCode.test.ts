import { expect, test } from 'vitest';
import { replaceWrongCode } from './replaceWrongCode';

test.each([
  ['keeps only a new code that is typed after the wrong one', ['1234564', '48'], '48'],
  ['keeps only a new code whose digits are typed before the field updates', ['1234564', '12345648'], '48'],
  ['keeps only a digit that is typed in the middle of the wrong code', ['1237456'], '7'],
  ['keeps only a digit that is typed next to the same digit', ['1233456'], '3'],
  ['keeps only a code with the same end that is pasted after the wrong one', ['123456987656'], '987656'],
  ['keeps only a code with the same start that is pasted before the wrong one', ['198765123456'], '198765'],
  ['keeps only a code that is pasted into the middle of the wrong one', ['123987650456'], '987650'],
  ['keeps the wrong code if the user types a space, which the field removes', ['123456'], '123456'],
  ['keeps the whole code if the user corrects its last digit', ['12345', '123457'], '123457'],
  ['keeps a whole password that starts with the same digits', ['', '123456', '123456a'], '123456a'],
])('%s', (_case, typedValues, expected) => {
  const wrongCode = { current: '123456' };
  expect(typedValues.map((typed) => replaceWrongCode(typed, wrongCode)).at(-1)).toBe(expected);
});
