import { expect, test } from 'vitest';
import { setUserInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { getPhoneNumberPhrase } from './deletionCode';

test.each([
  ['end with the phone number and its country code', '919876543210', ' at +919876543210'],
  ['add a missing country code, even if the number starts with 91', '9198765432', ' at +919198765432'],
  ['mention no number if it is unknown', undefined, ''],
])('messages about deleting an account %s', (_case, userNumber, text) => {
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify({ userNumber }) }));
  expect(getPhoneNumberPhrase('at')).toBe(text);
});
