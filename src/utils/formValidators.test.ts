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
])('validates the email address "%s"', (text, isValid) => expect(isEmailAddressValid(text)).toBe(isValid));

test('validates very long input quickly', () => {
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
])('checks the strength of the password "%s"', (text, isStrong) =>
  expect(handelPassword(text)).toBe(isStrong),
);

test.each([
  [handleEmailValidation(''), 'Please enter a email or mobile number'],
  [handleEmailValidation('asha@example.i'), 'Invalid email id. Please try again'],
  [handleMobileNumberValidation('98765 4321'), ''],
  [handleMobileNumberValidation('987654321'), 'Invalid mobile number. Please try again'],
  [handleSignInPasswordValidation('12345'), 'Invalid password/OTP. Please try again'],
  [handleSignInPasswordValidation('123456'), ''],
  [handleConfirmPasswordValidation('Monsoon7!', 'monsoon7!'), 'Password should be same as new password'],
  [handleResetFormValidation('short', 'other'), 'Invalid password/OTP. Please try again'],
  [handleResetFormValidation('Monsoon7!', ''), 'Please enter a confirm password'],
])('returns the message for invalid input (%#): "%s"', (message, expected) => expect(message).toBe(expected));
