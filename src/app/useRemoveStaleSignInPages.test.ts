import { expect, test } from 'vitest';
import { withoutStaleSignInPages } from './useRemoveStaleSignInPages';

test.each([
  ['a single sign-in flow', 'MainStack SignInOrRegister SSOSignIn', 'MainStack SignInOrRegister SSOSignIn'],
  [
    'a second sign-in flow above the first',
    'MainStack SignInOrRegister SSOSignIn MovieDetail SignInOrRegister CreateAccount',
    'MainStack MovieDetail SignInOrRegister CreateAccount',
  ],
  [
    'a purchase above a sign-in flow',
    'SignInOrRegister SubscriptionPlanDetail PersonalDetails CreateAccount',
    'SubscriptionPlanDetail PersonalDetails CreateAccount',
  ],
  [
    'a film opened from a sign-in flow',
    'MainStack SignInOrRegister SSOSignIn MovieDetail',
    'MainStack SignInOrRegister SSOSignIn MovieDetail',
  ],
  ['no sign-in pages', 'MainStack MovieDetail', 'MainStack MovieDetail'],
])('keeps only the latest sign-in flow: %s', (_case, openPages, remainingPages) => {
  const pages = openPages.split(' ').map((name) => ({ name }));
  expect(
    withoutStaleSignInPages(pages)
      .map(({ name }) => name)
      .join(' '),
  ).toBe(remainingPages);
});
