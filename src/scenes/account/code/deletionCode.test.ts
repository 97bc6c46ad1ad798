import { expect, test } from 'vitest';
import { setUserInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { appendUserNumber } from './deletionCode';

test.each([
  ['with its country', '919876543210', ' at +919876543210'],
  ['of ten digits, as some sign-ins keep it', '9198765432', ' at +919198765432'],
  ['that is not known', undefined, ''],
])('formats a number %s', (_which, userNumber, text) => {
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify({ userNumber }) }));
  expect(appendUserNumber(' at')).toBe(text);
});
