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

// The native package only loads on phones. Pages and their state come from the core package.
vi.mock('@react-navigation/native', () => import('@react-navigation/core'));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

/** A navigator that renders all its pages, and nothing around them. */
function navigatorWith(router: object) {
  function Pages(props: object) {
    const { state, descriptors, NavigationContent } = useNavigationBuilder(router as never, props as never);
    return <NavigationContent>{state.routes.map(({ key }) => descriptors[key].render())}</NavigationContent>;
  }
  return createNavigatorFactory(Pages)() as Record<'Navigator' | 'Screen', ComponentType<object>>;
}
const Stack = navigatorWith(StackRouter);
const Tabs = navigatorWith(TabRouter);

/** The navigation of the latest page with each name. */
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
const names = () => app.getRootState()!.routes.map(({ name }) => name);
const front = () => app.getCurrentRoute()?.name;
const open = (...routes: RouteName[]) =>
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
  ['the page that shares its name with a tab', 'Premium', ['MainStack', 'Settings', 'Premium'], 'Premium'],
  ['a page', 'MovieDetail', ['MainStack', 'Settings', 'MovieDetail'], 'MovieDetail'],
])('navigates to %s', async (_what, name, stack, inFront) => {
  await open('MainStack', 'Settings');
  await act(async () => pages.Settings.navigate(name));
  expect([names(), front()]).toEqual([stack, inFront]);
});

test.each<[string, (page: AppNavigation) => void]>([
  ['navigate', (page) => page.navigate('SubscriptionPlanPage')],
  ['returnTo', (page) => page.returnTo('MainStack')],
  ['push', (page) => page.push('MovieDetail')],
  ['replace', (page) => page.replace('SubscriptionPlanPage')],
  ['resetTo', (page) => page.resetTo('MainStack')],
  ['goBack', (page) => page.goBack()],
])('`%s` does nothing on a page or tab that is not in front', async (_verb, lead) => {
  await open('MainStack', 'Settings', 'MovieDetail');
  await act(async () => [pages.Settings, pages.HomeScreen].forEach(lead));
  expect(names()).toEqual(['MainStack', 'Settings', 'MovieDetail']);
});

test.each<[string, (page: AppNavigation) => void]>([
  ['navigate', (page) => page.navigate('HomeScreen')],
  ['openFromLink', (page) => page.openFromLink('HomeScreen')],
  ['returnTo', (page) => page.returnTo('HomeScreen')],
  ['navigateFromAnywhere', (page) => page.navigateFromAnywhere('HomeScreen')],
])('`%s` opens the tabs with nothing below them', async (_verb, lead) => {
  await open('Settings', 'MovieDetail');
  await act(async () => lead(pages.MovieDetail));
  expect([names(), front()]).toEqual([['MainStack'], 'HomeScreen']);
});

test('runs each step once, when its page is in front and earlier steps have not left it', async () => {
  const steps: string[] = [];
  await open('MainStack', 'Settings', 'MovieDetail');
  pages.Settings.whenInFront(() => {
    steps.push('first');
    pages.Settings.navigate('SubscriptionPlanPage');
  });
  pages.Settings.whenInFront(() => steps.push('second'));
  expect(steps).toEqual([]);
  await act(async () => pages.MovieDetail.goBack());
  expect([steps, front()]).toEqual([['first'], 'SubscriptionPlanPage']);
  await act(async () => pages.SubscriptionPlanPage.goBack());
  expect(steps).toEqual(['first', 'second']);
  pages.Settings.whenInFront(() => steps.push('at once'));
  expect(steps).toEqual(['first', 'second', 'at once']);
});

test('runs no steps on pages that are closed or only passed through', async () => {
  const step = vi.fn();
  await open('MainStack', 'Settings', 'MovieDetail');
  pages.Premium.whenInFront(step);
  pages.Settings.whenInFront(step);
  await act(async () => pages.MovieDetail.navigate('HomeScreen'));
  await act(async () => pages.HomeScreen.navigate('Settings'));
  expect([step.mock.calls.length, front()]).toEqual([0, 'Settings']);
});

test('delays steps while a web page covers the app', async () => {
  const step = vi.fn();
  await open('MainStack', 'Settings', 'MovieDetail');
  const uncover = markAppCovered();
  pages.MovieDetail.whenInFront(step);
  pages.Settings.whenInFront(step);
  expect(step).not.toHaveBeenCalled();
  uncover();
  await vi.waitFor(() => expect(step).toHaveBeenCalledTimes(1));
  await act(async () => pages.MovieDetail.goBack());
  expect(step).toHaveBeenCalledTimes(2);
});

test('`navigateFromAnywhere` works from anywhere, even from a closed page', async () => {
  await open('Settings');
  const closed = pages.Settings;
  await open('MainStack', 'MovieDetail');
  await act(async () => closed.navigateFromAnywhere('HomeScreen'));
  expect([names(), front()]).toEqual([['MainStack'], 'HomeScreen']);
});
