import { record } from '../browser/analyticsLog';

/** Starts the recording of sessions. */
export const start = (_key: string): void => record('smartlook', 'start');

export const navigation = (screen: string, direction: 'enter' | 'exit'): void =>
  record('smartlook', direction, screen);
