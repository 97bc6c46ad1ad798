import { expect, test } from 'vitest';
import { setUserInfo } from '@/store/actions/user';
import { store } from '@/store/store';
import { appendUserNumber } from './deletionCode';

test.each([
  ['a number with a country code', '919876543210', ' at +919876543210'],
  ['a number without a country code', '9198765432', ' at +919198765432'],
  ['no number', undefined, ''],
])("appends the user's phone number to a message: %s", (_case, userNumber, text) => {
  store.dispatch(setUserInfo({ userInfoStore: JSON.stringify({ userNumber }) }));
  expect(appendUserNumber(' at')).toBe(text);
});
