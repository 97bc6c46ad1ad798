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
 * The verbs by which pages open each other. They act only from the page in front: what comes after a wait can find the
 * person on another page, and leaves them there.
 */
export type AppNavigation = {
  /** Shows the page: goes back to it where it is already open, and opens it otherwise. */
  navigate<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** For links: opens the page over what somebody is doing, and back leads there. One link never opens two pages. */
  openOver<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Goes back to the page as it was left. Where it is not open, this opens it. */
  returnTo(name: RouteName): void;
  /**
   * Opens the page once more on top, even where it is already open. For pages that show what their parameters name, such
   * as a title or a list, and for each step of buying or signing in: a link can have opened it for something else.
   */
  push<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  replace<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  /** Forgets every open page and starts over with this one. */
  resetTo<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  goBack(): void;
  /**
   * For what comes after a wait: takes the step now, or as soon as the person is back on this page, also from a web page
   * over the app. It is forgotten when the page closes.
   */
  whenInFront(step: () => void): void;
  /** Shows the page to anybody, wherever they are. Only for an ended session and a finished purchase. */
  leadAway<Name extends RouteName>(name: Name, params?: ParamsOf<Name>): void;
  canGoBack(): boolean;
  /** The page from which an open page was opened, if somebody was about to watch there: a title, a match, their TV. */
  watchPageBelow(name: RouteName): RouteName | undefined;
  /** Whether the page is in front. A second, quick tap on a card can come when the page has been left already. */
  isFocused(): boolean;
};

const PAGES: readonly string[] = ROUTE_NAMES;
const TABS: readonly string[] = TAB_NAMES;

/** The tabs are inside the page "MainStack", which may not be open yet. A page goes before a tab of the same name. */
const addressOf = (name: RouteName, params?: object): [page: string, params?: object] =>
  TABS.includes(name) && !PAGES.includes(name) ? ['MainStack', { screen: name, params }] : [name, params];

export const isInTabs = (name: RouteName): boolean => addressOf(name)[0] === 'MainStack';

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

/** The same title can have been opened by each of its six names. */
const kindOf = (page: string) => (isTitlePage(page) ? 'MovieDetail' : page);

type Subject = { item?: { strimzo_id?: string; plan_code?: string }; partnerDetails?: { seourl?: string } };

/** The title, match, person, service or plan that a page is about. There is one page of a kind that is about none. */
const subjectOf = ({ item, partnerDetails }: Subject = {}) =>
  partnerDetails?.seourl?.split('/')[0] || item?.strimzo_id || item?.plan_code;

type Navigation = NavigationProp<ParamListBase>;

/** The stack of all pages, which stands even when this page is closed. */
const rootOf = (navigation: Navigation): Navigation => {
  const parent = navigation.getParent<Navigation>();
  return parent ? rootOf(parent) : navigation;
};

/** Goes back to the page, or opens it. There is one set of tabs, and nothing below it for a swipe to lead to. */
function leadTo(navigation: Navigation, name: RouteName, params?: object, merge = false): NavigationAction {
  const [page, pageParams] = addressOf(name, params);
  const { routes } = rootOf(navigation).getState();
  return page === 'MainStack' && !routes.some(({ name: open }) => open === page)
    ? CommonActions.reset({ index: 0, routes: [{ name: page, params: pageParams }] })
    : CommonActions.navigate(page, pageParams, { pop: true, merge });
}

function whenInFront(navigation: Navigation, step: () => void): void {
  whenUncovered(() => {
    if (navigation.isFocused()) return step();
    const forget = navigation.addListener('focus', () => {
      // Somebody can pass through this page on the way to another, and an earlier step can have led on.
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
    navigate: (name, params) => fromHere(leadTo(navigation, name, params)),
    openOver: (name, params?: object) => {
      if (isInTabs(name)) return navigation.dispatch(leadTo(navigation, name, params));
      navigation.dispatch(({ routes, index }) => {
        const front = routes[index];
        const subject = subjectOf(params);
        const isOpen =
          kindOf(front.name) === kindOf(name) && (!subject || subject === subjectOf(front.params));
        return isOpen ? CommonActions.navigate(front.name, params) : StackActions.push(name, params);
      });
    },
    returnTo: (name) => fromHere(leadTo(navigation, name, undefined, true)),
    push: (name, params) => fromHere(StackActions.push(name, params)),
    replace: (name, params) => fromHere(StackActions.replace(name, params)),
    resetTo: (name, params) => fromHere(CommonActions.reset({ index: 0, routes: [{ name, params }] })),
    goBack: () => {
      if (navigation.isFocused()) navigation.goBack();
    },
    whenInFront: (step) => whenInFront(navigation, step),
    leadAway: (name, params) => rootOf(navigation).dispatch(leadTo(navigation, name, params)),
    canGoBack: () => navigation.canGoBack(),
    watchPageBelow: (name) => {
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

/** What this page was opened with. Links and old pushes may leave out anything. */
export function usePageParams<Name extends RouteName>(): Partial<ParamsOf<Name>> {
  return (useRoute().params ?? {}) as Partial<ParamsOf<Name>>;
}

/** Takes this very page away, also from below a page that has been opened since. Nothing happens the second time. */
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
