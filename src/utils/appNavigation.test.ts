import { expect, test, vi } from 'vitest';
import type { RouteName } from '@/constants/routeNames';
import { appNavigation } from './appNavigation';

// The package for phones does not load outside of one; its actions come from the core.
vi.mock('@react-navigation/native', () => import('@react-navigation/core'));

test.each<[string, RouteName, object]>([
  [
    'a tab, also from a page that was opened before the tabs',
    'HomeScreen',
    { name: 'MainStack', params: { screen: 'HomeScreen', params: { id: 1 } } },
  ],
  ['the page that shares its name with a tab', 'Premium', { name: 'Premium', params: { id: 1 } }],
  ['a page', 'Settings', { name: 'Settings', params: { id: 1 } }],
])('navigates to %s', (_what, name, target) => {
  const asked: unknown[] = [];
  const dispatch = (action: unknown) => asked.push(action);
  appNavigation({ dispatch, goBack() {}, canGoBack: () => false } as never).navigate(name, {
    id: 1,
  } as never);
  expect(asked).toEqual([{ type: 'NAVIGATE', payload: { ...target, pop: true } }]);
});
