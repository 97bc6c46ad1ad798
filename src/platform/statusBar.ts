import { device, tellFrame } from './browser/device';

type StatusBarLook = { content: 'light' | 'dark'; isHidden: boolean };

declare module './browser/device' {
  interface DeviceControls {
    /** How the app wants the strip with the time to look; the phone frame draws it. */
    statusBar: Readonly<StatusBarLook>;
  }
}

const look: StatusBarLook = { content: 'light', isHidden: false };
device.add('statusBar', look);
const change = (changes: Partial<StatusBarLook>): void => {
  Object.assign(look, changes);
  tellFrame();
};

/** The app always fills the space under it, also on Android. */
export const setStatusBarContent = (content: 'light' | 'dark'): void => change({ content });
export const hideStatusBar = (isHidden: boolean): void => change({ isHidden });
