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

test.each(['asha@example.in', 'a.b-c_d@mail.my-site.co.in', 'asha+films@example.in', 'asha@studio.online'])(
  'accepts the email address "%s"',
  (text) => expect(isEmailAddressValid(text)).toBe(true),
);

test.each([
  'asha@example.i',
  'asha@example',
  'asha@@example.in',
  'asha..b@example.in',
  '.asha@example.in',
  'asha-@example.in',
  'asha@exam+ple.in',
  'asha @example.in',
  '@example.in',
  'a@b.c-in',
])('rejects the email address "%s"', (text) => expect(isEmailAddressValid(text)).toBe(false));

test('checks very long email addresses quickly', () => {
  expect(isEmailAddressValid(`${'a'.repeat(50_000)}!`)).toBe(false);
  expect(isEmailAddressValid(`a@${'a.'.repeat(25_000)}`)).toBe(false);
  expect(isEmailAddressValid(`${'a+'.repeat(25_000)}!@example.in`)).toBe(false);
});

test.each(['Monsoon7!', 'MONSOON7#'])('accepts the password "%s"', (text) =>
  expect(handelPassword(text)).toBe(true),
);

test.each([
  ['without a capital letter', 'monsoon7!'],
  ['without a digit', 'Monsoons!'],
  ['without a special character', 'Monsoon77'],
  ['with a space', 'Mons 007!'],
  ["with a character that isn't allowed", 'Monsoon7]'],
  ['that is too short', 'Mon7!'],
])('rejects a password %s: "%s"', (_case, text) => expect(handelPassword(text)).toBe(false));

test.each([
  ['an empty email address', 'Please enter a email or mobile number', handleEmailValidation('')],
  ['an invalid email address', 'Invalid email id. Please try again', handleEmailValidation('asha@example.i')],
  [
    'a mobile number of nine characters',
    'Invalid mobile number. Please try again',
    handleMobileNumberValidation('987654321'),
  ],
  [
    'a one-time code of five digits',
    'Invalid password/OTP. Please try again',
    handleSignInPasswordValidation('12345'),
  ],
  [
    'a confirmation that differs from the password',
    'Password should be same as new password',
    handleConfirmPasswordValidation('Monsoon7!', 'monsoon7!'),
  ],
  [
    'a new password that is too short',
    'Invalid password/OTP. Please try again',
    handleResetFormValidation('short', 'other'),
  ],
  ['a missing confirmation', 'Please enter a confirm password', handleResetFormValidation('Monsoon7!', '')],
])('rejects %s with "%s"', (_case, expected, message) => expect(message).toBe(expected));

test.each([
  ['a mobile number of ten characters', handleMobileNumberValidation('98765 4321')],
  ['a one-time code of six digits', handleSignInPasswordValidation('123456')],
])('accepts %s', (_case, message) => expect(message).toBe(''));
