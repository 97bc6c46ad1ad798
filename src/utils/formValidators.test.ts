import { expect, test } from 'vitest';
import {
  handelPassword,
  handleConfirmPasswordValidation,
  handleEmailValidation,
  handleMobileNumberValidation,
  handleResetFormValidation,
  handleSignInPasswordValidation,
  isEmailAddressValid,
} from './formValidators';

test.each([
  ['asha@example.in', true],
  ['a.b-c_d@mail.my-site.co.in', true],
  ['asha+films@example.in', true],
  ['asha@studio.online', true],
  ['asha@example.i', false],
  ['asha@example', false],
  ['asha@@example.in', false],
  ['asha..b@example.in', false],
  ['.asha@example.in', false],
  ['asha-@example.in', false],
  ['asha@exam+ple.in', false],
  ['asha @example.in', false],
  ['@example.in', false],
  ['a@b.c-in', false],
])('checks whether the email address "%s" is valid: %s', (text, isValid) =>
  expect(isEmailAddressValid(text)).toBe(isValid),
);

test('checks very long email addresses quickly', () => {
  expect(isEmailAddressValid(`${'a'.repeat(50_000)}!`)).toBe(false);
  expect(isEmailAddressValid(`a@${'a.'.repeat(25_000)}`)).toBe(false);
  expect(isEmailAddressValid(`${'a+'.repeat(25_000)}!@example.in`)).toBe(false);
});

test.each([
  ['Monsoon7!', true],
  ['MONSOON7#', true],
  ['monsoon7!', false],
  ['Monsoons!', false],
  ['Monsoon77', false],
  ['Mons 007!', false],
  ['Monsoon7]', false],
  ['Mon7!', false],
])('checks whether the password "%s" is strong: %s', (text, isStrong) =>
  expect(handelPassword(text)).toBe(isStrong),
);

test.each([
  ['an empty email address', handleEmailValidation(''), 'Please enter a email or mobile number'],
  ['an invalid email address', handleEmailValidation('asha@example.i'), 'Invalid email id. Please try again'],
  [
    'a mobile number of nine characters',
    handleMobileNumberValidation('987654321'),
    'Invalid mobile number. Please try again',
  ],
  [
    'a one-time code of five digits',
    handleSignInPasswordValidation('12345'),
    'Invalid password/OTP. Please try again',
  ],
  [
    'a confirmation that differs',
    handleConfirmPasswordValidation('Monsoon7!', 'monsoon7!'),
    'Password should be same as new password',
  ],
  [
    'a new password that is too short',
    handleResetFormValidation('short', 'other'),
    'Invalid password/OTP. Please try again',
  ],
  ['a missing confirmation', handleResetFormValidation('Monsoon7!', ''), 'Please enter a confirm password'],
])('returns the message $2 for %s', (_case, message, expected) => expect(message).toBe(expected));

test.each([
  ['a mobile number of ten characters', handleMobileNumberValidation('98765 4321')],
  ['a one-time code of six digits', handleSignInPasswordValidation('123456')],
])('returns no error message for %s', (_case, message) => expect(message).toBe(''));
