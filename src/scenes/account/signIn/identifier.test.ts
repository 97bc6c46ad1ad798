import { expect, test } from 'vitest';
import {
  canContinueWith,
  parseIdentifier,
  validateIdentifierOnBlur,
  updateIdentifier,
  EMPTY_FIELD,
} from './identifier';

test.each([
  ['9876543210', '9876543210'],
  ['+919876543210', '9876543210'],
  ['\u202A+91 98765\u201143210\u202C', '9876543210'],
  ['09876543210', '9876543210'],
  ['98765432101', '98765432101'],
])('parses "%s" as the mobile number "%s"', (text, identifier) =>
  expect(parseIdentifier(text)).toEqual({ identifier, isMobile: true }),
);

test.each([
  ['9876543210@gmail.com', '9876543210@gmail.com'],
  [' asha@example.in ', 'asha@example.in'],
  ['आशा9876543210', 'आशा9876543210'],
])('parses "%s" as the email address "%s"', (text, identifier) =>
  expect(parseIdentifier(text)).toEqual({ identifier, isMobile: false }),
);

const typeIntoField = (...texts: string[]) => texts.reduce(updateIdentifier, EMPTY_FIELD);
const INVALID_NUMBER = 'Invalid mobile number. Please try again';
const INVALID_EMAIL = 'Invalid email id. Please try again';

test.each([
  [
    'completing a number that was rejected',
    updateIdentifier(validateIdentifierOnBlur(typeIntoField('987654321')), '9876543210'),
    '',
  ],
  ['leaving the field with ten Bengali digits', validateIdentifierOnBlur(typeIntoField('৯৮৭৬৫৪৩২১০')), ''],
  ['typing a single letter', typeIntoField('a'), null],
  [
    'leaving the field with a valid email address',
    validateIdentifierOnBlur(typeIntoField('asha@example.in')),
    '',
  ],
])('the user can continue after %s', (_case, field, errorText) => {
  expect(field.errorText).toBe(errorText);
  expect(canContinueWith(field)).toBe(true);
});

test.each([
  ['leaving the field empty', validateIdentifierOnBlur(EMPTY_FIELD)],
  ['typing nine digits', typeIntoField('987654321')],
  ['typing part of a number with a country code', typeIntoField('+919876543')],
  [
    'clearing a rejected email address',
    updateIdentifier(validateIdentifierOnBlur(typeIntoField('asha@')), ''),
  ],
])('waits for more input after %s', (_case, field) => {
  expect(field.errorText).toBeNull();
  expect(canContinueWith(field)).toBe(false);
});

test.each([
  ['nine digits', INVALID_NUMBER, validateIdentifierOnBlur(typeIntoField('987654321'))],
  ['eleven digits', INVALID_NUMBER, validateIdentifierOnBlur(typeIntoField('98765432101'))],
  ['an invalid email address', INVALID_EMAIL, validateIdentifierOnBlur(typeIntoField('asha@'))],
])('leaving the field with %s shows "%s"', (_case, errorText, field) => {
  expect(field.errorText).toBe(errorText);
  expect(canContinueWith(field)).toBe(false);
});
