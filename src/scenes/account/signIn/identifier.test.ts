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
    'a number completed after an error',
    updateIdentifier(validateIdentifierOnBlur(typeIntoField('987654321')), '9876543210'),
    '',
  ],
  ['ten Bengali digits on blur', validateIdentifierOnBlur(typeIntoField('৯৮৭৬৫৪৩২১০')), ''],
  ['a single letter while typing', typeIntoField('a'), null],
  ['a valid email address on blur', validateIdentifierOnBlur(typeIntoField('asha@example.in')), ''],
])('lets the user continue with %s, and shows no error', (_case, field, errorText) => {
  expect(field.errorText).toBe(errorText);
  expect(canContinueWith(field)).toBe(true);
});

test.each([
  ['an empty field on blur', validateIdentifierOnBlur(EMPTY_FIELD)],
  ['nine digits while typing', typeIntoField('987654321')],
  ['an incomplete number with a country code while typing', typeIntoField('+919876543')],
  ['a field cleared after an error', updateIdentifier(validateIdentifierOnBlur(typeIntoField('asha@')), '')],
])("doesn't let the user continue with %s, but shows no error", (_case, field) => {
  expect(field.errorText).toBeNull();
  expect(canContinueWith(field)).toBe(false);
});

test.each([
  ['nine digits on blur', INVALID_NUMBER, validateIdentifierOnBlur(typeIntoField('987654321'))],
  ['eleven digits on blur', INVALID_NUMBER, validateIdentifierOnBlur(typeIntoField('98765432101'))],
  ['an invalid email address on blur', INVALID_EMAIL, validateIdentifierOnBlur(typeIntoField('asha@'))],
])('rejects %s with the error "%s"', (_case, errorText, field) => {
  expect(field.errorText).toBe(errorText);
  expect(canContinueWith(field)).toBe(false);
});
