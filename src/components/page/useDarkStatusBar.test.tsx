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
import { useDarkStatusBar } from './useDarkStatusBar';

// The native package only loads on phones. Pages and their state come from the core package.
vi.mock('@react-navigation/native', () => import('@react-navigation/core'));
(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

function Pages(props: object) {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(StackRouter, props as never);
  return <NavigationContent>{state.routes.map(({ key }) => descriptors[key].render())}</NavigationContent>;
}
const Stack = createNavigatorFactory(Pages)() as Record<'Navigator' | 'Screen', ComponentType<object>>;

const DarkPage = () => null;
function WhitePage() {
  useDarkStatusBar();
  return null;
}

test('keeps the status bar readable on white and dark pages, whatever is below them', async () => {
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
  const signsAfter = async (step: NavigationAction) => {
    await act(async () => app.dispatch(step));
    return window.device.statusBar.content;
  };

  expect(await signsAfter(StackActions.push('Plan'))).toBe('dark');
  expect(await signsAfter(StackActions.push('Coupon'))).toBe('dark');
  expect(await signsAfter(StackActions.push('Home'))).toBe('light');
  expect(await signsAfter(StackActions.pop())).toBe('dark');
  expect(await signsAfter(StackActions.pop())).toBe('dark');
  expect(await signsAfter(StackActions.pop())).toBe('light');
});
