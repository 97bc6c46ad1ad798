import { listenerList } from '@/utils/listenerList';
import { device } from './device';
import { showHomeScreen } from './homeScreen';

export type AppStateName = 'active' | 'inactive' | 'background';

declare module './device' {
  interface DeviceControls {
    app: {
      state(): AppStateName;
      /** Shows the phone's home screen, from which the user can return. */
      toBackground(): void;
      toForeground(): void;
      /** iOS reports "inactive" while system UI briefly covers the app. */
      toInactive(): void;
    };
  }
}

const changes = listenerList<[AppStateName]>();
let state: AppStateName = 'active';
let uncover = () => {};

function enter(next: AppStateName): void {
  if (next === state) return;
  state = next;
  changes.tell(next);
}

export function toForeground(): void {
  uncover();
  uncover = () => {};
  enter('active');
}

/** Puts something else in front of the app. `cover` shows it, and returns the function that removes it. */
export function toBackground(cover: (comeBack: () => void) => () => void = showHomeScreen): void {
  uncover();
  uncover = cover(toForeground);
  enter('background');
}

// Closing or reloading the page corresponds to quitting the app on a phone.
window.addEventListener('pagehide', () => enter('background'));
window.addEventListener('pageshow', toForeground);

device.add('app', {
  state: () => state,
  toBackground: () => toBackground(),
  toForeground,
  toInactive: () => enter('inactive'),
});

export const currentAppState = (): AppStateName => state;

export const onAppStateChange = changes.add;
