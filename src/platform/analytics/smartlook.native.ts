import Smartlook from 'react-native-smartlook-analytics';
import { whenTrackingAllowed } from './whenTrackingAllowed';
import type * as BrowserVersion from './smartlook';

export const start = (key: string): void =>
  whenTrackingAllowed(async () => {
    await Smartlook.instance.preferences.setProjectKey(key);
    await Smartlook.instance.start();
  });

export const trackNavigation: typeof BrowserVersion.trackNavigation = (screen, direction) =>
  whenTrackingAllowed(() =>
    direction === 'enter'
      ? Smartlook.instance.analytics.trackNavigationEnter(screen)
      : Smartlook.instance.analytics.trackNavigationExit(screen),
  );
