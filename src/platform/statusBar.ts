import { device, notifyPhoneFrame } from './browser/device';

type StatusBarLook = { content: 'light' | 'dark'; isHidden: boolean };

declare module './browser/device' {
  interface DeviceControls {
    /** The status bar's style, as set by the app. The phone frame draws it. */
    statusBar: Readonly<StatusBarLook>;
  }
}

const look: StatusBarLook = { content: 'light', isHidden: false };
device.add('statusBar', look);
const change = (changes: Partial<StatusBarLook>): void => {
  Object.assign(look, changes);
  notifyPhoneFrame();
};

/** The app always extends below the status bar, even on Android. */
export const setStatusBarContent = (content: 'light' | 'dark'): void => change({ content });
export const hideStatusBar = (isHidden: boolean): void => change({ isHidden });
