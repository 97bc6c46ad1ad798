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
])('parses "%s" as "%s" (mobile number: %s)', (text, identifier, isMobile) =>
  expect(parseIdentifier(text)).toEqual({ identifier, isMobile }),
);

const typeIntoField = (...texts: string[]) => texts.reduce(updateIdentifier, EMPTY_FIELD);
const INVALID_NUMBER = 'Invalid mobile number. Please try again';
const INVALID_EMAIL = 'Invalid email id. Please try again';
const describeResult = (errorText: string | null) =>
  errorText === null ? 'not validated yet' : errorText || 'valid';

test.each([
  ['an empty field on blur', validateIdentifierOnBlur(EMPTY_FIELD), 'not validated yet', false],
  ['nine digits while typing', typeIntoField('987654321'), 'not validated yet', false],
  ['nine digits on blur', validateIdentifierOnBlur(typeIntoField('987654321')), INVALID_NUMBER, false],
  [
    'a number completed after an error',
    updateIdentifier(validateIdentifierOnBlur(typeIntoField('987654321')), '9876543210'),
    'valid',
    true,
  ],
  ['ten Bengali digits on blur', validateIdentifierOnBlur(typeIntoField('৯৮৭৬৫৪৩২১০')), 'valid', true],
  ['eleven digits on blur', validateIdentifierOnBlur(typeIntoField('98765432101')), INVALID_NUMBER, false],
  [
    'an incomplete number with a country code while typing',
    typeIntoField('+919876543'),
    'not validated yet',
    false,
  ],
  ['a single letter while typing', typeIntoField('a'), 'not validated yet', true],
  [
    'an invalid email address on blur',
    validateIdentifierOnBlur(typeIntoField('asha@')),
    INVALID_EMAIL,
    false,
  ],
  [
    'a valid email address on blur',
    validateIdentifierOnBlur(typeIntoField('asha@example.in')),
    'valid',
    true,
  ],
  [
    'a field cleared after an error',
    updateIdentifier(validateIdentifierOnBlur(typeIntoField('asha@')), ''),
    'not validated yet',
    false,
  ],
])('validates %s: $2 (can continue: $3)', (_case, field, result, canContinue) => {
  expect(describeResult(field.errorText)).toBe(result);
  expect(canContinueWith(field)).toBe(canContinue);
});
