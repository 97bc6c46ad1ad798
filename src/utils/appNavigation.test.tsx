import { act, type ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import {
  BaseNavigationContainer,
  createNavigationContainerRef,
  createNavigatorFactory,
  StackRouter,
  TabRouter,
  useNavigationBuilder,
  type ParamListBase,
} from '@react-navigation/core';
import { beforeEach, expect, test, vi } from 'vitest';
import type { RouteName } from '@/constants/routeNames';
import { useAppNavigation, type AppNavigation } from './appNavigation';
import { markAppCovered } from './webPageOverApp';

// The native package only loads on phones. The core package also manages pages and their state.
vi.mock('@react-navigation/native', () => import('@react-navigation/core'));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

/** Creates a navigator that renders all its pages, without headers or tab bars. */
function createNavigator(router: object) {
  function Pages(props: object) {
    const { state, descriptors, NavigationContent } = useNavigationBuilder(router as never, props as never);
    return <NavigationContent>{state.routes.map(({ key }) => descriptors[key].render())}</NavigationContent>;
  }
  return createNavigatorFactory(Pages)() as Record<'Navigator' | 'Screen', ComponentType<object>>;
}
const Stack = createNavigator(StackRouter);
const Tabs = createNavigator(TabRouter);

/** The `AppNavigation` of each page, keyed by its name. */
const pages: Record<string, AppNavigation> = {};
const Page = ({ route }: { route: { name: string } }) => {
  pages[route.name] = useAppNavigation();
  return null;
};
const MainStack = () => (
  <Tabs.Navigator>
    {['Premium', 'HomeScreen'].map((name) => (
      <Tabs.Screen key={name} {...{ name, component: Page }} />
    ))}
  </Tabs.Navigator>
);

const app = createNavigationContainerRef<ParamListBase>();
const getPageStack = () => app.getRootState()!.routes.map(({ name }) => name);
const getCurrentPage = () => app.getCurrentRoute()?.name;
const openPages = (...routes: RouteName[]) =>
  act(async () => app.resetRoot({ index: routes.length - 1, routes: routes.map((name) => ({ name })) }));

beforeEach(async () => {
  const root = createRoot(document.createElement('div'));
  await act(async () =>
    root.render(
      <BaseNavigationContainer ref={app}>
        <Stack.Navigator>
          <Stack.Screen {...{ name: 'MainStack', component: MainStack }} />
          {['Settings', 'MovieDetail', 'SubscriptionPlanPage', 'Premium'].map((name) => (
            <Stack.Screen key={name} {...{ name, component: Page }} />
          ))}
        </Stack.Navigator>
      </BaseNavigationContainer>,
    ),
  );
  return () => act(async () => root.unmount());
});

test.each<[string, RouteName, string[], string]>([
  ['a tab', 'HomeScreen', ['MainStack'], 'HomeScreen'],
  ['a page that shares its name with a tab', 'Premium', ['MainStack', 'Settings', 'Premium'], 'Premium'],
  ['a page', 'MovieDetail', ['MainStack', 'Settings', 'MovieDetail'], 'MovieDetail'],
])('navigates to %s', async (_case, name, stack, currentPage) => {
  await openPages('MainStack', 'Settings');
  await act(async () => pages.Settings.navigate(name));
  expect([getPageStack(), getCurrentPage()]).toEqual([stack, currentPage]);
});

test.each<[string, (page: AppNavigation) => void]>([
  ['navigate', (page) => page.navigate('SubscriptionPlanPage')],
  ['returnTo', (page) => page.returnTo('MainStack')],
  ['push', (page) => page.push('MovieDetail')],
  ['replace', (page) => page.replace('SubscriptionPlanPage')],
  ['resetTo', (page) => page.resetTo('MainStack')],
  ['goBack', (page) => page.goBack()],
])('`%s` does nothing if the page or tab that calls it is not in front', async (_case, callMethod) => {
  await openPages('MainStack', 'Settings', 'MovieDetail');
  await act(async () => [pages.Settings, pages.HomeScreen].forEach(callMethod));
  expect(getPageStack()).toEqual(['MainStack', 'Settings', 'MovieDetail']);
});

test.each<[string, (page: AppNavigation) => void]>([
  ['navigate', (page) => page.navigate('HomeScreen')],
  ['openFromLink', (page) => page.openFromLink('HomeScreen')],
  ['returnTo', (page) => page.returnTo('HomeScreen')],
  ['navigateFromAnywhere', (page) => page.navigateFromAnywhere('HomeScreen')],
])('`%s` closes all other pages when it opens a tab', async (_case, callMethod) => {
  await openPages('Settings', 'MovieDetail');
  await act(async () => callMethod(pages.MovieDetail));
  expect([getPageStack(), getCurrentPage()]).toEqual([['MainStack'], 'HomeScreen']);
});

test('`whenVisible` runs each callback once, as soon as the user is back on its page', async () => {
  const calls: string[] = [];
  await openPages('MainStack', 'Settings', 'MovieDetail');
  pages.Settings.whenVisible(() => {
    calls.push('first');
    pages.Settings.navigate('SubscriptionPlanPage');
  });
  pages.Settings.whenVisible(() => calls.push('second'));
  expect(calls).toEqual([]);
  await act(async () => pages.MovieDetail.goBack());
  expect([calls, getCurrentPage()]).toEqual([['first'], 'SubscriptionPlanPage']);
  await act(async () => pages.SubscriptionPlanPage.goBack());
  expect(calls).toEqual(['first', 'second']);
  pages.Settings.whenVisible(() => calls.push('immediately'));
  expect(calls).toEqual(['first', 'second', 'immediately']);
});

test("`whenVisible` doesn't run callbacks on pages that the user only passes through", async () => {
  const callback = vi.fn();
  await openPages('MainStack', 'Settings', 'MovieDetail');
  pages.Premium.whenVisible(callback);
  pages.Settings.whenVisible(callback);
  await act(async () => pages.MovieDetail.navigate('HomeScreen'));
  await act(async () => pages.HomeScreen.navigate('Settings'));
  expect([callback.mock.calls.length, getCurrentPage()]).toEqual([0, 'Settings']);
});

test('`whenVisible` waits while a web page covers the app', async () => {
  const callback = vi.fn();
  await openPages('MainStack', 'Settings', 'MovieDetail');
  const uncover = markAppCovered();
  pages.MovieDetail.whenVisible(callback);
  pages.Settings.whenVisible(callback);
  expect(callback).not.toHaveBeenCalled();
  uncover();
  await vi.waitFor(() => expect(callback).toHaveBeenCalledTimes(1));
  await act(async () => pages.MovieDetail.goBack());
  expect(callback).toHaveBeenCalledTimes(2);
});

test('`navigateFromAnywhere` works even from a closed page', async () => {
  await openPages('Settings');
  const closedPage = pages.Settings;
  await openPages('MainStack', 'MovieDetail');
  await act(async () => closedPage.navigateFromAnywhere('HomeScreen'));
  expect([getPageStack(), getCurrentPage()]).toEqual([['MainStack'], 'HomeScreen']);
});
