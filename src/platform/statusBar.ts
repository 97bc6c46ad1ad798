import { device, tellFrame } from './browser/device';

type StatusBarLook = { content: 'light' | 'dark'; background: string; isUnder: boolean; isHidden: boolean };

declare module './browser/device' {
  interface DeviceControls {
    /** How the app wants the strip with the time to look; the phone frame draws it. */
    statusBar: Readonly<StatusBarLook>;
  }
}

const look: StatusBarLook = { content: 'light', background: 'transparent', isUnder: false, isHidden: false };
device.add('statusBar', look);
const change = (changes: Partial<StatusBarLook>): void => {
  Object.assign(look, changes);
  tellFrame();
};

export const setStatusBarContent = (content: 'light' | 'dark'): void => change({ content });
/** Android only. */
export const setStatusBarBackground = (background: string): void => change({ background });
/** Android only: whether the app also fills the space under the status bar. */
export const drawUnderStatusBar = (isUnder: boolean): void => change({ isUnder });
export const hideStatusBar = (isHidden: boolean): void => change({ isHidden });
