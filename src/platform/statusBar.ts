import { deviceControls, notifyPhoneFrame } from './browser/device';

type StatusBarStyle = { content: 'light' | 'dark'; isHidden: boolean };

declare module './browser/device' {
  interface DeviceControls {
    /** The status bar's style, which the app sets. The phone frame draws the bar. */
    statusBar: Readonly<StatusBarStyle>;
  }
}

const style: StatusBarStyle = { content: 'light', isHidden: false };
deviceControls.add('statusBar', style);
const updateStyle = (changes: Partial<StatusBarStyle>): void => {
  Object.assign(style, changes);
  notifyPhoneFrame();
};

/** Sets the colour of the status bar's text. The bar has no background: the app is visible behind it. */
export const setStatusBarContent = (content: 'light' | 'dark'): void => updateStyle({ content });
export const setStatusBarHidden = (isHidden: boolean): void => updateStyle({ isHidden });
