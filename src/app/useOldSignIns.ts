import { useEffect } from 'react';
import type { NavigationContainerRef, ParamListBase } from '@react-navigation/native';
import { isSignedIn } from '@/account/currentUser';
import type { RouteName } from '@/constants/routeNames';
import { store } from '@/store/store';

/** The pages of the sign-in flow. Buyers, and guests who want alerts, start by entering their number. */
const STEPS: readonly string[] = [
  'SignInOrRegister',
  'SSOSignIn',
  'CreateAccount',
  'CreatePassword',
  'ForgotPassword',
  'ResetPassword',
  'PersonalDetails',
  'EnterNoPage',
] satisfies RouteName[];

const isStep = ({ name }: { name: string }) => STEPS.includes(name);

/** Removes all sign-in pages except for the latest flow, which continues by itself. */
export function withoutOldSignIns<Page extends { name: string }>(pages: readonly Page[]): Page[] {
  const last = pages.findLastIndex(isStep);
  const opener = pages.findLastIndex((page, place) => place < last && !isStep(page));
  return pages.filter((page, place) => place > opener || !isStep(page));
}

/**
 * A link can lead from one sign-in flow to another. Once the user has signed in, this removes the pages of the first,
 * so that going back skips them.
 */
export function useOldSignIns(navigation: NavigationContainerRef<ParamListBase>) {
  useEffect(() => {
    let wasSignedIn = isSignedIn();
    return store.subscribe(() => {
      const hasSignedIn = !wasSignedIn && isSignedIn();
      wasSignedIn = isSignedIn();
      const state = hasSignedIn && navigation.isReady() && navigation.getRootState();
      if (!state) return;
      const routes = withoutOldSignIns(state.routes);
      if (routes.length < state.routes.length)
        navigation.resetRoot({ ...state, routes, index: routes.length - 1 });
    });
  }, [navigation]);
}
