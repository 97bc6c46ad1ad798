import { expect, test } from 'vitest';
import { replaceWrongCode } from './replaceWrongCode';

test.each([
  ['the next code', ['1234564', '48'], '48'],
  ['the next code, quicker than the phone draws', ['1234564', '12345648'], '48'],
  ['the next code, with the cursor inside', ['1237456'], '7'],
  ['a digit beside its twin', ['1233456'], '3'],
  ['a pasted code that ends like the wrong one', ['123456987656'], '987656'],
  ['a pasted code before the wrong one, which begins alike', ['198765123456'], '198765'],
  ['a pasted code, with the cursor inside', ['123987650456'], '987650'],
  ['only a blank, which its field takes away', ['123456'], '123456'],
  ['another last digit', ['12345', '123457'], '123457'],
  ['a password with the same digits', ['', '123456', '123456a'], '123456a'],
])('after a wrong code, handles %s', (_what, steps, shown) => {
  const wrong = { current: '123456' };
  expect(steps.map((typed) => replaceWrongCode(typed, wrong)).at(-1)).toBe(shown);
});
