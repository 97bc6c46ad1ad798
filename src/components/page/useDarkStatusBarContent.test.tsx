import { act, type ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import {
  BaseNavigationContainer,
  createNavigationContainerRef,
  createNavigatorFactory,
  StackActions,
  StackRouter,
  useNavigationBuilder,
  type NavigationAction,
} from '@react-navigation/core';
import { expect, test, vi } from 'vitest';
import { useDarkStatusBarContent } from './useDarkStatusBarContent';

// The native package only loads on phones, so use the core package, which also manages pages and their state.
vi.mock('@react-navigation/native', () => import('@react-navigation/core'));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

function Pages(props: object) {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(StackRouter, props as never);
  return <NavigationContent>{state.routes.map(({ key }) => descriptors[key].render())}</NavigationContent>;
}
const Stack = createNavigatorFactory(Pages)() as Record<'Navigator' | 'Screen', ComponentType<object>>;

const DarkPage = () => null;
function WhitePage() {
  useDarkStatusBarContent();
  return null;
}

test('makes the status bar text dark only while a white page is in front', async () => {
  const app = createNavigationContainerRef();
  await act(async () =>
    createRoot(document.createElement('div')).render(
      <BaseNavigationContainer ref={app}>
        <Stack.Navigator>
          <Stack.Screen {...{ name: 'Home', component: DarkPage }} />
          <Stack.Screen {...{ name: 'Plan', component: WhitePage }} />
          <Stack.Screen {...{ name: 'Coupon', component: WhitePage }} />
        </Stack.Navigator>
      </BaseNavigationContainer>,
    ),
  );
  const navigateAndGetContent = async (action: NavigationAction) => {
    await act(async () => app.dispatch(action));
    return window.device.statusBar.content;
  };

  expect(await navigateAndGetContent(StackActions.push('Plan'))).toBe('dark');
  expect(await navigateAndGetContent(StackActions.push('Coupon'))).toBe('dark');
  expect(await navigateAndGetContent(StackActions.push('Home'))).toBe('light');
  expect(await navigateAndGetContent(StackActions.pop())).toBe('dark');
  expect(await navigateAndGetContent(StackActions.pop())).toBe('dark');
  expect(await navigateAndGetContent(StackActions.pop())).toBe('light');
});
