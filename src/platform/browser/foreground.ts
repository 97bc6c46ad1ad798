import { createListenerList } from '@/utils/listenerList';
import { deviceControls } from './device';
import { showPhoneHomeScreen } from './phoneHomeScreen';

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

const changeListeners = createListenerList<[AppStateName]>();
let state: AppStateName = 'active';
let removeCurrentCover = () => {};

function changeState(newState: AppStateName): void {
  if (newState === state) return;
  state = newState;
  changeListeners.notify(newState);
}

export function moveToForeground(): void {
  removeCurrentCover();
  removeCurrentCover = () => {};
  changeState('active');
}

/** `showCover` covers the app, by default with the home screen, and returns a function that removes the cover. */
export function moveToBackground(
  showCover: (returnToApp: () => void) => () => void = showPhoneHomeScreen,
): void {
  removeCurrentCover();
  removeCurrentCover = showCover(moveToForeground);
  changeState('background');
}

// Closing or reloading the page is like quitting the app on a phone.
window.addEventListener('pagehide', () => changeState('background'));
window.addEventListener('pageshow', moveToForeground);

deviceControls.add('app', {
  state: () => state,
  toBackground: () => moveToBackground(),
  toForeground: moveToForeground,
  toInactive: () => changeState('inactive'),
});

export const getAppState = (): AppStateName => state;

export const onAppStateChange = changeListeners.add;
