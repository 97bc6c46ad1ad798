import { useCallback, useMemo } from 'react';
import {
  CommonActions,
  StackActions,
  useNavigation,
  useRoute,
  type NavigationAction,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import type { ParamsOf } from '@/constants/pageParams';
import { PAGE_ROUTE_NAMES, TAB_NAMES, type RouteName } from '@/constants/routeNames';
import { whenAppUncovered } from './webPageOverApp';

/**
 * Opens and closes pages. Except for `openFromLink` and `navigateFromAnywhere`, these functions only navigate while
 * their page is in front, so that late responses don't take the user away from another page.
 */
export type AppNavigation = {
  /** Goes back to the page if it's already open, and replaces its parameters. Otherwise, opens it. */
  navigate<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /**
   * For links: goes to a tab, or opens a page on top. If the page in front already shows the linked content, it only
   * gets the new parameters.
   */
  openFromLink<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Goes back to the page as the user left it, or opens it. */
  returnTo(name: RouteName): void;
  /**
   * Opens a new page on top, even if the same one is already open. Use it for pages whose parameters select the
   * content, such as a title or a list. Use it also for buying and signing in: a link may have opened the same page for
   * another purpose.
   */
  push<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  replace<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Closes all open pages and starts over with this one. */
  resetTo<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  goBack(): void;
  /**
   * Use this after waiting for something. Runs the callback now, or once the page is in front and no web page covers
   * it. If the page closes first, the callback doesn't run.
   */
  whenVisible(callback: () => void): void;
  /** Opens the page even if this one isn't in front. Only for sign-outs and finished purchases. */
  navigateFromAnywhere<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  canGoBack(): boolean;
  /** The page directly below the given one, if it's for a title, match, tournament or TV activation. */
  findWatchPageBelow(name: RouteName): RouteName | undefined;
  /** Whether this page is in front. If a card is tapped twice, the first tap may have already opened another page. */
  isFocused(): boolean;
};

const PAGES: readonly string[] = PAGE_ROUTE_NAMES;
const TABS: readonly string[] = TAB_NAMES;

/** Tabs are nested in "MainStack", which may not be open yet. If a page and a tab share a name, the page wins. */
const resolveRoute = (name: RouteName, params?: object): [page: string, params?: object] =>
  TABS.includes(name) && !PAGES.includes(name) ? ['MainStack', { screen: name, params }] : [name, params];

export const isInTabs = (name: RouteName): boolean => resolveRoute(name)[0] === 'MainStack';

const TITLE_PAGES: readonly RouteName[] = [
  'MovieDetail',
  'ShowDetail',
  'ShortFilmDetail',
  'DocumentaryDetail',
  'WebSeriesDetail',
  'TVShowsDetail',
];

const WATCH_PAGES: readonly RouteName[] = [
  ...TITLE_PAGES,
  'MatchDetailScreen',
  'SportsDetail',
  'TVActivationPage',
];

export const isTitlePage = (name: string): boolean => TITLE_PAGES.some((page) => page === name);

/** The same title may be open under any of its six page names. */
const getPageKind = (page: string) => (isTitlePage(page) ? 'MovieDetail' : page);

type ItemParams = {
  item?: { strimzo_id?: string; plan_code?: string };
  partnerDetails?: { seourl?: string };
};

/** Identifies the title, service, plan or other item that a page shows, if any. */
const getPageItemId = ({ item, partnerDetails }: ItemParams = {}) =>
  partnerDetails?.seourl?.split('/')[0] || item?.strimzo_id || item?.plan_code;

type Navigation = NavigationProp<ParamListBase>;

/** The root stack, which still works after this page has closed. */
const getRootNavigation = (navigation: Navigation): Navigation => {
  const parent = navigation.getParent<Navigation>();
  return parent ? getRootNavigation(parent) : navigation;
};

/**
 * Goes back to the page, or opens it. If the tabs aren't open yet, they replace all pages, so that a back swipe reveals
 * nothing underneath them. With `merge`, an open page keeps its parameters.
 */
function createNavigateAction(
  navigation: Navigation,
  { name, params, merge = false }: { name: RouteName; params?: object; merge?: boolean },
): NavigationAction {
  const [page, pageParams] = resolveRoute(name, params);
  const { routes } = getRootNavigation(navigation).getState();
  return page === 'MainStack' && !routes.some(({ name: openPage }) => openPage === page)
    ? CommonActions.reset({ index: 0, routes: [{ name: page, params: pageParams }] })
    : CommonActions.navigate(page, pageParams, { pop: true, merge });
}

function whenVisible(navigation: Navigation, callback: () => void): void {
  whenAppUncovered(() => {
    if (navigation.isFocused()) return callback();
    const unsubscribe = navigation.addListener('focus', () => {
      // The user may only be passing through this page, or an earlier callback may have navigated away.
      if (!navigation.isFocused()) return;
      unsubscribe();
      whenVisible(navigation, callback);
    });
  });
}

export function createAppNavigation(navigation: Navigation): AppNavigation {
  const dispatchIfFocused = (action: NavigationAction) => {
    if (navigation.isFocused()) navigation.dispatch(action);
  };
  return {
    navigate: (name, params) => dispatchIfFocused(createNavigateAction(navigation, { name, params })),
    openFromLink: (name, params?: object) => {
      if (isInTabs(name)) return navigation.dispatch(createNavigateAction(navigation, { name, params }));
      navigation.dispatch(({ routes, index }) => {
        const currentRoute = routes[index];
        const itemId = getPageItemId(params);
        const isAlreadyShown =
          getPageKind(currentRoute.name) === getPageKind(name) &&
          (!itemId || itemId === getPageItemId(currentRoute.params));
        return isAlreadyShown
          ? CommonActions.navigate(currentRoute.name, params)
          : StackActions.push(name, params);
      });
    },
    returnTo: (name) => dispatchIfFocused(createNavigateAction(navigation, { name, merge: true })),
    push: (name, params) => dispatchIfFocused(StackActions.push(name, params)),
    replace: (name, params) => dispatchIfFocused(StackActions.replace(name, params)),
    resetTo: (name, params) =>
      dispatchIfFocused(CommonActions.reset({ index: 0, routes: [{ name, params }] })),
    goBack: () => {
      if (navigation.isFocused()) navigation.goBack();
    },
    whenVisible: (callback) => whenVisible(navigation, callback),
    navigateFromAnywhere: (name, params) =>
      getRootNavigation(navigation).dispatch(createNavigateAction(navigation, { name, params })),
    canGoBack: () => navigation.canGoBack(),
    findWatchPageBelow: (name) => {
      const { routes } = getRootNavigation(navigation).getState();
      const index = routes.findLastIndex((route) => route.name === name);
      return WATCH_PAGES.find((page) => page === routes[index - 1]?.name);
    },
    isFocused: () => navigation.isFocused(),
  };
}

export function useAppNavigation(): AppNavigation {
  const navigation = useNavigation<Navigation>();
  return useMemo(() => createAppNavigation(navigation), [navigation]);
}

/** The parameters of this page. Any of them may be missing, because links and old push notifications may omit them. */
export function usePageParams<Name extends RouteName>(): Partial<ParamsOf<Name>> {
  return (useRoute().params ?? {}) as Partial<ParamsOf<Name>>;
}

/** Returns a function that closes this page, even if others are on top of it. A second call does nothing. */
export function useClosePage(): () => void {
  const navigation = useNavigation<Navigation>();
  const { key: source } = useRoute();
  return useCallback(() => {
    const { key: target, routes } = navigation.getState();
    if (routes.some(({ key }) => key === source)) {
      navigation.dispatch({ ...StackActions.pop(), source, target });
    }
  }, [navigation, source]);
}
