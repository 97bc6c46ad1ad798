import { expect, test } from 'vitest';
import { getOtpRequestType, createRegistrationBody, getCodePurpose, createSignInBody } from './codeContext';

const REGISTER = { flow: 'REGISTER' } as const;

test.each([
  ['a new account', REGISTER, 'register', 'SIGN_UP'],
  ['a buyer without an account', { ...REGISTER, isSubscriptionFlow: true }, 'register', 'SIGN_UP'],
  ['a buyer with an account', { ...REGISTER, isSubscriptionFlow: true, registered: true }, 'signIn', 'LOGIN'],
  ['signing out another device', { ...REGISTER, isManageDevices: true }, 'signOutOtherDevice', 'LOGIN'],
  ['a forgotten password', { flow: 'FORGOT_PASSWORD' } as const, 'forgotPassword', 'FORGET_PASSWORD'],
  ['deleting an account', { ...REGISTER, fromDeleteAccount: true }, 'deleteAccount', 'SIGN_UP'],
])('a code for %s gets the right purpose and `otpFor` value', (_case, params, purpose, otpFor) => {
  expect(getCodePurpose(params)).toBe(purpose);
  expect(getOtpRequestType(params)).toBe(otpFor);
});

test.each([
  [
    'a mobile number under the name "sso" if the user entered no name',
    { isMobile: true, emailOrPhone: '9876543210' },
    { name: 'sso', cellNumber: '919876543210', email_id: null },
  ],
  [
    'a mobile number under the name that the user entered',
    { isMobile: true, emailOrPhone: '919876543210', fullname: 'Asha' },
    { name: 'Asha', cellNumber: '919876543210' },
  ],
  [
    'an email address, with the part before the "@" as the name',
    { emailOrPhone: 'asha@example.in' },
    { name: 'asha', email: 'asha@example.in' },
  ],
])('registers %s', (_case, params, body) =>
  expect(createRegistrationBody(params, '123456')).toMatchObject(body),
);

test('signs in with the number and email address that the user entered, and adds the country code', () => {
  const params = { isMobile: true, emailOrPhone: '9876543210', email: 'asha@example.in', isMergeable: true };
  expect(createSignInBody(params, '123456')).toMatchObject({
    full_name: 'sso',
    email_id: 'asha@example.in',
    cellNumber: '919876543210',
    register: false,
    isMergeable: true,
  });
});
