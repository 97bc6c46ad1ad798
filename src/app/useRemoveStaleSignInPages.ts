import { useEffect } from 'react';
import type { NavigationContainerRef, ParamListBase } from '@react-navigation/native';
import { isSignedIn } from '@/account/currentUser';
import type { RouteName } from '@/constants/routeNames';
import { store } from '@/store/store';

/** The pages of the sign-in flow, including those where users enter their number to buy a plan or to get alerts. */
const SIGN_IN_PAGES: readonly string[] = [
  'SignInOrRegister',
  'SSOSignIn',
  'CreateAccount',
  'CreatePassword',
  'ForgotPassword',
  'ResetPassword',
  'PersonalDetails',
  'EnterNoPage',
] satisfies RouteName[];

const isSignInPage = ({ name }: { name: string }) => SIGN_IN_PAGES.includes(name);

/** Removes all sign-in pages except for those of the latest flow, which may still be in use. */
export function withoutStaleSignInPages<Page extends { name: string }>(pages: readonly Page[]): Page[] {
  const lastSignInIndex = pages.findLastIndex(isSignInPage);
  const openerIndex = pages.findLastIndex((page, index) => index < lastSignInIndex && !isSignInPage(page));
  return pages.filter((page, index) => index > openerIndex || !isSignInPage(page));
}

/**
 * A link can lead from one sign-in flow to another. Once the user has signed in, this removes the pages of the earlier
 * flow, so that going back skips them.
 */
export function useRemoveStaleSignInPages(navigation: NavigationContainerRef<ParamListBase>) {
  useEffect(() => {
    let wasSignedIn = isSignedIn();
    return store.subscribe(() => {
      const hasJustSignedIn = !wasSignedIn && isSignedIn();
      wasSignedIn = isSignedIn();
      const state = hasJustSignedIn && navigation.isReady() && navigation.getRootState();
      if (!state) return;
      const routes = withoutStaleSignInPages(state.routes);
      if (routes.length < state.routes.length)
        navigation.resetRoot({ ...state, routes, index: routes.length - 1 });
    });
  }, [navigation]);
}
