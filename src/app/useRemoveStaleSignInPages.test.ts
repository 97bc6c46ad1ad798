import { expect, test } from 'vitest';
import { withoutStaleSignInPages } from './useRemoveStaleSignInPages';

test.each([
  ['one sign-in', 'MainStack SignInOrRegister SSOSignIn', 'MainStack SignInOrRegister SSOSignIn'],
  [
    'a second one over the first',
    'MainStack SignInOrRegister SSOSignIn MovieDetail SignInOrRegister CreateAccount',
    'MainStack MovieDetail SignInOrRegister CreateAccount',
  ],
  [
    'a buyer, over a sign-in',
    'SignInOrRegister SubscriptionPlanDetail PersonalDetails CreateAccount',
    'SubscriptionPlanDetail PersonalDetails CreateAccount',
  ],
  [
    'a film that somebody has opened while they were signed in',
    'MainStack SignInOrRegister SSOSignIn MovieDetail',
    'MainStack SignInOrRegister SSOSignIn MovieDetail',
  ],
  ['no sign-in', 'MainStack MovieDetail', 'MainStack MovieDetail'],
])('%s', (_what, open, remaining) => {
  const pages = open.split(' ').map((name) => ({ name }));
  expect(
    withoutStaleSignInPages(pages)
      .map(({ name }) => name)
      .join(' '),
  ).toBe(remaining);
});
