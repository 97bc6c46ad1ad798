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
import { ROUTE_NAMES, TAB_NAMES, type RouteName } from '@/constants/routeNames';
import { whenUncovered } from './webPageOverApp';

/**
 * Opens pages and moves between them. Except for `openFromLink` and `navigateFromAnywhere`, the verbs only act while their page is in
 * front, so that late responses never pull the user off another page.
 */
export type AppNavigation = {
  /** Goes back to the page if it's already open, or opens it. */
  navigate<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** For links: goes to a tab, or opens the page on top of the current one, unless that shows the same thing. */
  openFromLink<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Goes back to the page as the user left it, or opens it. */
  returnTo(name: RouteName): void;
  /**
   * Opens a new page on top, even if the same one is already open. For pages that show what their parameters name, such
   * as a title or a list, and for each step of buying or signing in: a link may have opened them for another purpose.
   */
  push<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  replace<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Closes all open pages and starts over with this one. */
  resetTo<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  goBack(): void;
  /**
   * For what follows a wait: runs the step now, or once the user is back on this page and no web page covers the app.
   * Dropped when the page closes.
   */
  whenInFront(step: () => void): void;
  /** Opens the page wherever the user is. Only for ended sessions and finished purchases. */
  navigateFromAnywhere<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  canGoBack(): boolean;
  /** The page below an open one, if users can watch something there: a title, a sports event or TV activation. */
  findWatchPageBelow(name: RouteName): RouteName | undefined;
  /** Whether the page is in front. A second, quick tap on a card may come after the page was left. */
  isFocused(): boolean;
};

const PAGES: readonly string[] = ROUTE_NAMES;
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
const kindOf = (page: string) => (isTitlePage(page) ? 'MovieDetail' : page);

type Subject = { item?: { strimzo_id?: string; plan_code?: string }; partnerDetails?: { seourl?: string } };

/** Identifies the title, match, person, service or plan that a page shows, if any. */
const getShownItemId = ({ item, partnerDetails }: Subject = {}) =>
  partnerDetails?.seourl?.split('/')[0] || item?.strimzo_id || item?.plan_code;

type Navigation = NavigationProp<ParamListBase>;

/** The root stack, which still works after this page has closed. */
const rootOf = (navigation: Navigation): Navigation => {
  const parent = navigation.getParent<Navigation>();
  return parent ? rootOf(parent) : navigation;
};

/** Goes back to the page or opens it. There is one set of tabs, with nothing below it for a back swipe to reveal. */
function createNavigateAction(
  navigation: Navigation,
  name: RouteName,
  params?: object,
  merge = false,
): NavigationAction {
  const [page, pageParams] = resolveRoute(name, params);
  const { routes } = rootOf(navigation).getState();
  return page === 'MainStack' && !routes.some(({ name: open }) => open === page)
    ? CommonActions.reset({ index: 0, routes: [{ name: page, params: pageParams }] })
    : CommonActions.navigate(page, pageParams, { pop: true, merge });
}

function whenInFront(navigation: Navigation, step: () => void): void {
  whenUncovered(() => {
    if (navigation.isFocused()) return step();
    const forget = navigation.addListener('focus', () => {
      // The user may only be passing through this page, or an earlier step may have navigated away.
      if (!navigation.isFocused()) return;
      forget();
      whenInFront(navigation, step);
    });
  });
}

export function appNavigation(navigation: Navigation): AppNavigation {
  const fromHere = (action: NavigationAction) => {
    if (navigation.isFocused()) navigation.dispatch(action);
  };
  return {
    navigate: (name, params) => fromHere(createNavigateAction(navigation, name, params)),
    openFromLink: (name, params?: object) => {
      if (isInTabs(name)) return navigation.dispatch(createNavigateAction(navigation, name, params));
      navigation.dispatch(({ routes, index }) => {
        const front = routes[index];
        const subject = getShownItemId(params);
        const isOpen =
          kindOf(front.name) === kindOf(name) && (!subject || subject === getShownItemId(front.params));
        return isOpen ? CommonActions.navigate(front.name, params) : StackActions.push(name, params);
      });
    },
    returnTo: (name) => fromHere(createNavigateAction(navigation, name, undefined, true)),
    push: (name, params) => fromHere(StackActions.push(name, params)),
    replace: (name, params) => fromHere(StackActions.replace(name, params)),
    resetTo: (name, params) => fromHere(CommonActions.reset({ index: 0, routes: [{ name, params }] })),
    goBack: () => {
      if (navigation.isFocused()) navigation.goBack();
    },
    whenInFront: (step) => whenInFront(navigation, step),
    navigateFromAnywhere: (name, params) =>
      rootOf(navigation).dispatch(createNavigateAction(navigation, name, params)),
    canGoBack: () => navigation.canGoBack(),
    findWatchPageBelow: (name) => {
      const { routes } = rootOf(navigation).getState();
      const place = routes.findLastIndex((route) => route.name === name);
      return WATCH_PAGES.find((page) => page === routes[place - 1]?.name);
    },
    isFocused: () => navigation.isFocused(),
  };
}

export function useAppNavigation(): AppNavigation {
  const navigation = useNavigation<Navigation>();
  return useMemo(() => appNavigation(navigation), [navigation]);
}

/** The parameters of this page. Any of them may be missing, as links and old pushes can leave them out. */
export function usePageParams<Name extends RouteName>(): Partial<ParamsOf<Name>> {
  return (useRoute().params ?? {}) as Partial<ParamsOf<Name>>;
}

/** Returns a function that closes this very page, even below other pages. A second call does nothing. */
export function useLeavePage(): () => void {
  const navigation = useNavigation<Navigation>();
  const { key: source } = useRoute();
  return useCallback(() => {
    const { key: target, routes } = navigation.getState();
    if (routes.some(({ key }) => key === source)) {
      navigation.dispatch({ ...StackActions.pop(), source, target });
    }
  }, [navigation, source]);
}
