import type { ComponentType } from 'react';
import type { TabName } from '@/constants/routeNames';
import { PremiumScreen } from '@/scenes/premium/PremiumScreen';
import { lazyScreen } from '../screenLoader';

type TabDefinition = { name: TabName; getComponent: () => ComponentType };

export const TABS: TabDefinition[] = [
  { name: 'HomeScreen', getComponent: lazyScreen('HomeScreen') },
  { name: 'Premium', getComponent: () => PremiumScreen },
  { name: 'ForYou', getComponent: lazyScreen('ForYouTab') },
  { name: 'New', getComponent: lazyScreen('StreamingCalendarTab') },
  { name: 'SearchTab', getComponent: lazyScreen('SearchScreen') },
];
