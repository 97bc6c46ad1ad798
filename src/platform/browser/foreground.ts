import { createListenerList } from '@/utils/listenerList';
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

const changes = createListenerList<[AppStateName]>();
let state: AppStateName = 'active';
let removeCover = () => {};

function changeState(next: AppStateName): void {
  if (next === state) return;
  state = next;
  changes.notify(next);
}

export function toForeground(): void {
  removeCover();
  removeCover = () => {};
  changeState('active');
}

/** Puts something else in front of the app. `cover` shows it, and returns the function that removes it. */
export function toBackground(cover: (comeBack: () => void) => () => void = showHomeScreen): void {
  removeCover();
  removeCover = cover(toForeground);
  changeState('background');
}

// Closing or reloading the page corresponds to quitting the app on a phone.
window.addEventListener('pagehide', () => changeState('background'));
window.addEventListener('pageshow', toForeground);

device.add('app', {
  state: () => state,
  toBackground: () => toBackground(),
  toForeground,
  toInactive: () => changeState('inactive'),
});

export const currentAppState = (): AppStateName => state;

export const onAppStateChange = changes.add;
