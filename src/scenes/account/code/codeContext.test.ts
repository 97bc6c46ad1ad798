import { expect, test } from 'vitest';
import { getOtpFor, registrationBody, getCodePurpose, signInBody } from './codeContext';

const REGISTER = { flow: 'REGISTER' } as const;

test.each([
  ['a new account', REGISTER, 'register', 'SIGN_UP'],
  ['a buyer without account', { ...REGISTER, isSubscriptionFlow: true }, 'register', 'SIGN_UP'],
  ['a buyer with account', { ...REGISTER, isSubscriptionFlow: true, registered: true }, 'signIn', 'LOGIN'],
  ['another device', { ...REGISTER, isManageDevices: true }, 'signOutOtherDevice', 'LOGIN'],
  ['a forgotten password', { flow: 'FORGOT_PASSWORD' } as const, 'forgotPassword', 'FORGET_PASSWORD'],
  ['leaving', { ...REGISTER, fromDeleteAccount: true }, 'deleteAccount', 'SIGN_UP'],
])('picks the purpose and the `otpFor` value for %s', (_who, given, purpose, otpFor) => {
  expect(getCodePurpose(given)).toBe(purpose);
  expect(getOtpFor(given)).toBe(otpFor);
});

test.each([
  [
    { isMobile: true, emailOrPhone: '9876543210' },
    { name: 'sso', cellNumber: '919876543210', email_id: null },
  ],
  [
    { isMobile: true, emailOrPhone: '919876543210', fullname: 'Asha' },
    { name: 'Asha', cellNumber: '919876543210' },
  ],
  [{ emailOrPhone: 'asha@example.in' }, { name: 'asha', email: 'asha@example.in' }],
])('registers %o as %o', (params, body) => expect(registrationBody(params, '123456')).toMatchObject(body));

test('sends the typed email address when signing in with a code', () => {
  const params = { isMobile: true, emailOrPhone: '9876543210', email: 'asha@example.in', isMergeable: true };
  expect(signInBody(params, '123456')).toMatchObject({
    full_name: 'sso',
    email_id: 'asha@example.in',
    cellNumber: '919876543210',
    register: false,
    isMergeable: true,
  });
});
