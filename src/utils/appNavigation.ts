import { useMemo } from 'react';
import {
  CommonActions,
  StackActions,
  useNavigation,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import { ROUTE_NAMES, TAB_NAMES, type RouteName } from '@/constants/routeNames';

export type RouteParams = Record<string, unknown>;

/** The verbs by which pages open each other. */
export type AppNavigation = {
  /** Shows the page: goes back to it where it is already open, and opens it otherwise. */
  navigate(name: RouteName, params?: RouteParams): void;
  /** Opens the page once more on top, even where it is already open. */
  push(name: RouteName, params?: RouteParams): void;
  replace(name: RouteName, params?: RouteParams): void;
  /** Forgets every open page and starts over with this one. */
  resetTo(name: RouteName, params?: RouteParams): void;
  goBack(): void;
  canGoBack(): boolean;
};

const PAGES: readonly string[] = ROUTE_NAMES;
const TABS: readonly string[] = TAB_NAMES;

/** The tabs are inside the page "MainStack", which may not be open yet. A page goes before a tab of the same name. */
const addressOf = (name: RouteName, params?: RouteParams): [page: string, params?: RouteParams] =>
  TABS.includes(name) && !PAGES.includes(name) ? ['MainStack', { screen: name, params }] : [name, params];

export function appNavigation(
  navigation: Pick<NavigationProp<ParamListBase>, 'dispatch' | 'goBack' | 'canGoBack'>,
): AppNavigation {
  return {
    navigate: (name, params) =>
      navigation.dispatch(CommonActions.navigate(...addressOf(name, params), { pop: true })),
    push: (name, params) => navigation.dispatch(StackActions.push(name, params)),
    replace: (name, params) => navigation.dispatch(StackActions.replace(name, params)),
    resetTo: (name, params) =>
      navigation.dispatch(CommonActions.reset({ index: 0, routes: [{ name, params }] })),
    goBack: () => navigation.goBack(),
    canGoBack: () => navigation.canGoBack(),
  };
}

export function useAppNavigation(): AppNavigation {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  return useMemo(() => appNavigation(navigation), [navigation]);
}
