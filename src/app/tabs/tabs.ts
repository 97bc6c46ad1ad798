import type { ComponentType } from 'react';
import type { TabName } from '@/constants/routeNames';
import { PremiumScreen } from '@/scenes/premium/PremiumScreen';
import { screen } from '../screenLoader';

type Tab = { name: TabName; getComponent: () => ComponentType };

export const TABS: Tab[] = [
  { name: 'HomeScreen', getComponent: screen('HomeScreen') },
  { name: 'Premium', getComponent: () => PremiumScreen },
  { name: 'ForYou', getComponent: screen('ForYouTab') },
  { name: 'New', getComponent: screen('StreamingCalendarTab') },
  { name: 'SearchTab', getComponent: screen('SearchScreen') },
];
