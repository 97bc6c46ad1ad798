import { useCallback, useMemo } from 'react';
import {
  CommonActions,
  StackActions,
  useNavigation,
  useRoute,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import type { ParamsOf } from '@/constants/pageParams';
import { ROUTE_NAMES, TAB_NAMES, type RouteName } from '@/constants/routeNames';

/** The verbs by which pages open each other. */
export type AppNavigation = {
  /** Shows the page: goes back to it where it is already open, and opens it otherwise. */
  navigate<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** For links: opens the page over what somebody is doing, and back leads there. One link never opens two pages. */
  openOver<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Goes back to the page as it was left. Where it is not open, this opens it. */
  returnTo(name: RouteName): void;
  /** Opens the page once more on top, even where it is already open. A second tap does not open a second one. */
  push<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  replace<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Forgets every open page and starts over with this one. */
  resetTo<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Leaves the page. A second press, or one that comes when another page is in front, takes no further page away. */
  goBack(): void;
  canGoBack(): boolean;
  /** Whether the page is in front. A second, quick tap on a card can come when the page has been left already. */
  isFocused(): boolean;
};

const PAGES: readonly string[] = ROUTE_NAMES;
const TABS: readonly string[] = TAB_NAMES;

/** The tabs are inside the page "MainStack", which may not be open yet. A page goes before a tab of the same name. */
const addressOf = (name: RouteName, params?: object): [page: string, params?: object] =>
  TABS.includes(name) && !PAGES.includes(name) ? ['MainStack', { screen: name, params }] : [name, params];

export const isInTabs = (name: RouteName): boolean => addressOf(name)[0] === 'MainStack';

/** The title, match or person that a page is about. */
const idIn = (params?: object) =>
  (params as { item?: { strimzo_id?: string } } | undefined)?.item?.strimzo_id;

export function appNavigation(
  navigation: Pick<NavigationProp<ParamListBase>, 'dispatch' | 'isFocused' | 'goBack' | 'canGoBack'>,
): AppNavigation {
  return {
    navigate: (name, params) =>
      navigation.dispatch(CommonActions.navigate(...addressOf(name, params), { pop: true })),
    openOver: (name, params) => {
      const [page, pageParams] = addressOf(name, params);
      // There is one set of tabs, at the bottom of everything.
      if (page === 'MainStack')
        navigation.dispatch(({ routes }) =>
          routes.some(({ name: open }) => open === page)
            ? CommonActions.navigate(page, pageParams, { pop: true })
            : CommonActions.reset({ index: 0, routes: [{ name: page, params: pageParams }] }),
        );
      else
        navigation.dispatch(({ routes, index }) => {
          const front = routes[index];
          const isAboutAnother =
            front.name === page && !!idIn(front.params) && idIn(front.params) !== idIn(pageParams);
          return isAboutAnother
            ? StackActions.push(page, pageParams)
            : CommonActions.navigate(page, pageParams);
        });
    },
    returnTo: (name) =>
      navigation.dispatch(CommonActions.navigate(...addressOf(name), { pop: true, merge: true })),
    push: (name, params) => {
      if (navigation.isFocused()) navigation.dispatch(StackActions.push(name, params));
    },
    replace: (name, params) => navigation.dispatch(StackActions.replace(name, params)),
    resetTo: (name, params) =>
      navigation.dispatch(CommonActions.reset({ index: 0, routes: [{ name, params }] })),
    goBack: () => {
      if (navigation.isFocused()) navigation.goBack();
    },
    canGoBack: () => navigation.canGoBack(),
    isFocused: () => navigation.isFocused(),
  };
}

export function useAppNavigation(): AppNavigation {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  return useMemo(() => appNavigation(navigation), [navigation]);
}

/** What this page was opened with. Links and old pushes may leave out anything. */
export function usePageParams<Name extends RouteName>(): Partial<ParamsOf<Name>> {
  return (useRoute().params ?? {}) as Partial<ParamsOf<Name>>;
}

/** Takes this very page away, also from below a page that has been opened since. Nothing happens the second time. */
export function useLeavePage(): () => void {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const { key: source } = useRoute();
  return useCallback(() => {
    const { key: target, routes } = navigation.getState();
    if (routes.some(({ key }) => key === source)) {
      navigation.dispatch({ ...StackActions.pop(), source, target });
    }
  }, [navigation, source]);
}
