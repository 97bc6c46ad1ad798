import type { ComponentType } from 'react';
import type { TabName } from '@/constants/routeNames';
import { PremiumScreen } from '@/scenes/premium/PremiumScreen';
import { screen } from '../screenLoader';

type Tab = { name: TabName; getComponent: () => ComponentType; initialParams: Record<string, unknown> };

export const TABS: Tab[] = [
  {
    name: 'HomeScreen',
    getComponent: screen('HomeScreen'),
    initialParams: { inputTextValue: 'clear', isFirst: undefined },
  },
  {
    name: 'Premium',
    getComponent: () => PremiumScreen,
    initialParams: { inputTextValue: 'clear' },
  },
  {
    name: 'ForYou',
    getComponent: screen('ForYouTab'),
    initialParams: { inputTextValue: 'clear' },
  },
  {
    name: 'New',
    getComponent: screen('CalendarTab'),
    initialParams: { inputTextValue: 'clear' },
  },
  {
    name: 'SearchTab',
    getComponent: screen('SearchScreen'),
    initialParams: { source: 'Search', inputTextValue: 'clear' },
  },
];
