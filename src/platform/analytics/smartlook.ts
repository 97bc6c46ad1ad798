import { logAnalyticsCall } from '../browser/analyticsLog';

/** Starts recording the user's session. */
export const start = (_key: string): void => logAnalyticsCall('smartlook', 'start');

export const trackNavigation = (screen: string, direction: 'enter' | 'exit'): void =>
  logAnalyticsCall('smartlook', direction, { name: screen });
