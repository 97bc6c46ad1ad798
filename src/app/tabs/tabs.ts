import type { ComponentType } from 'react';
import type { TabName } from '@/constants/routeNames';

/* eslint-disable @typescript-eslint/no-require-imports -- a tab's module loads when the tab is first opened */

type Tab = { name: TabName; getComponent: () => ComponentType; initialParams: Record<string, unknown> };

export const TABS: Tab[] = [
  {
    name: 'HomeScreen',
    getComponent: () => require('@/scenes/home/HomeScreen').HomeScreen,
    initialParams: { inputTextValue: 'clear', isFirst: undefined },
  },
  {
    name: 'Premium',
    getComponent: () => require('@/scenes/premium/PremiumScreen').PremiumScreen,
    initialParams: { inputTextValue: 'clear' },
  },
  {
    name: 'ForYou',
    getComponent: () => require('@/scenes/for-you/ForYouTab').ForYouTab,
    initialParams: { inputTextValue: 'clear' },
  },
  {
    name: 'New',
    getComponent: () => require('@/scenes/new/CalendarTab').CalendarTab,
    initialParams: { inputTextValue: 'clear' },
  },
  {
    name: 'SearchTab',
    getComponent: () => require('@/scenes/search/SearchScreen').SearchScreen,
    initialParams: { source: 'Search', inputTextValue: 'clear' },
  },
];
