import { useEffect } from 'react';
import type { NavigationContainerRef, ParamListBase } from '@react-navigation/native';
import { isSignedIn } from '@/account/currentUser';
import type { RouteName } from '@/constants/routeNames';
import { store } from '@/store/store';

/** The pages on the way to a sign-in. A buyer and a guest who wants alerts begin with their number. */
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

/** The last steps without another page between them lead on by themselves. All others are over. */
export function withoutOldSignIns<Page extends { name: string }>(pages: readonly Page[]): Page[] {
  const last = pages.findLastIndex(isStep);
  const opener = pages.findLastIndex((page, place) => place < last && !isStep(page));
  return pages.filter((page, place) => place > opener || !isStep(page));
}

/**
 * A link can lead somebody from one sign-in to another. Once they are signed in, they do not find the pages of the first
 * one when they go back.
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
