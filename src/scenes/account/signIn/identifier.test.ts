import { expect, test } from 'vitest';
import { canContinueWith, identifierIn, identifierLeft, identifierTyped, NO_IDENTIFIER } from './identifier';

test.each([
  ['9876543210', '9876543210', true],
  ['+919876543210', '9876543210', true],
  ['\u202A+91 98765\u201143210\u202C', '9876543210', true],
  ['09876543210', '9876543210', true],
  ['98765432101', '98765432101', true],
  ['9876543210@gmail.com', '9876543210@gmail.com', false],
  [' asha@example.in ', 'asha@example.in', false],
  ['आशा9876543210', 'आशा9876543210', false],
])('reads "%s" as %s', (text, identifier, isMobile) =>
  expect(identifierIn(text)).toEqual({ identifier, isMobile }),
);

const type = (...texts: string[]) => texts.reduce(identifierTyped, NO_IDENTIFIER);
const NO_NUMBER = 'Invalid mobile number. Please try again';
const NO_ADDRESS = 'Invalid email id. Please try again';

test.each([
  ['an untouched field', identifierLeft(NO_IDENTIFIER), null, false],
  ['nine digits', type('987654321'), null, false],
  ['nine digits, left', identifierLeft(type('987654321')), NO_NUMBER, false],
  [
    'the tenth digit after a pause',
    identifierTyped(identifierLeft(type('987654321')), '9876543210'),
    '',
    true,
  ],
  ['ten digits of another script', identifierLeft(type('৯৮৭৬৫৪৩২১০')), '', true],
  ['a digit too many', identifierLeft(type('98765432101')), NO_NUMBER, false],
  ['half a number with its country code', type('+919876543'), null, false],
  ['the first letter', type('a'), null, true],
  ['a malformed address', identifierLeft(type('asha@')), NO_ADDRESS, false],
  ['a good address', identifierLeft(type('asha@example.in')), '', true],
  ['everything taken back', identifierTyped(identifierLeft(type('asha@')), ''), null, false],
])('validates %s', (_what, field, errorText, canContinue) => {
  expect(field.errorText).toBe(errorText);
  expect(canContinueWith(field)).toBe(canContinue);
});
