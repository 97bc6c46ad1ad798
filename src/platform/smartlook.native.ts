import Smartlook from 'react-native-smartlook-analytics';
import type * as Browser from './smartlook';
import { quietly } from './quietly';

export const start = (key: string): void =>
  quietly(async () => {
    await Smartlook.instance.preferences.setProjectKey(key);
    await Smartlook.instance.start();
  });

export const navigation: typeof Browser.navigation = (screen, direction) =>
  quietly(() =>
    direction === 'enter'
      ? Smartlook.instance.analytics.trackNavigationEnter(screen)
      : Smartlook.instance.analytics.trackNavigationExit(screen),
  );
