import { expect, test } from 'vitest';
import { withoutStaleSignInPages } from './useRemoveStaleSignInPages';

test.each([
  [
    'keeps a single sign-in flow',
    'MainStack SignInOrRegister SSOSignIn',
    'MainStack SignInOrRegister SSOSignIn',
  ],
  [
    'removes a sign-in flow underneath another',
    'MainStack SignInOrRegister SSOSignIn MovieDetail SignInOrRegister CreateAccount',
    'MainStack MovieDetail SignInOrRegister CreateAccount',
  ],
  [
    'removes a sign-in flow underneath one that started with a purchase',
    'SignInOrRegister SubscriptionPlanDetail PersonalDetails CreateAccount',
    'SubscriptionPlanDetail PersonalDetails CreateAccount',
  ],
  [
    'keeps the only sign-in flow, even if a film is open on top of it',
    'MainStack SignInOrRegister SSOSignIn MovieDetail',
    'MainStack SignInOrRegister SSOSignIn MovieDetail',
  ],
  ['keeps all pages if none is a sign-in page', 'MainStack MovieDetail', 'MainStack MovieDetail'],
])('%s', (_case, openPages, remainingPages) => {
  const pages = openPages.split(' ').map((name) => ({ name }));
  expect(
    withoutStaleSignInPages(pages)
      .map(({ name }) => name)
      .join(' '),
  ).toBe(remainingPages);
});
