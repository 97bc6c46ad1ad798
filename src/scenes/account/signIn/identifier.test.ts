import { expect, test } from 'vitest';
import {
  canContinueWith,
  parseIdentifier,
  validateIdentifierOnBlur,
  updateIdentifier,
  EMPTY_FIELD,
} from './identifier';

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
  expect(parseIdentifier(text)).toEqual({ identifier, isMobile }),
);

const type = (...texts: string[]) => texts.reduce(updateIdentifier, EMPTY_FIELD);
const NO_NUMBER = 'Invalid mobile number. Please try again';
const NO_ADDRESS = 'Invalid email id. Please try again';

test.each([
  ['an untouched field', validateIdentifierOnBlur(EMPTY_FIELD), null, false],
  ['nine digits', type('987654321'), null, false],
  ['nine digits, left', validateIdentifierOnBlur(type('987654321')), NO_NUMBER, false],
  [
    'the tenth digit after a pause',
    updateIdentifier(validateIdentifierOnBlur(type('987654321')), '9876543210'),
    '',
    true,
  ],
  ['ten digits of another script', validateIdentifierOnBlur(type('৯৮৭৬৫৪৩২১০')), '', true],
  ['a digit too many', validateIdentifierOnBlur(type('98765432101')), NO_NUMBER, false],
  ['half a number with its country code', type('+919876543'), null, false],
  ['the first letter', type('a'), null, true],
  ['a malformed address', validateIdentifierOnBlur(type('asha@')), NO_ADDRESS, false],
  ['a good address', validateIdentifierOnBlur(type('asha@example.in')), '', true],
  ['everything taken back', updateIdentifier(validateIdentifierOnBlur(type('asha@')), ''), null, false],
])('validates %s', (_what, field, errorText, canContinue) => {
  expect(field.errorText).toBe(errorText);
  expect(canContinueWith(field)).toBe(canContinue);
});
