import { StatusBar } from 'react-native';
import { platformName } from './platformName';

const IS_ANDROID = platformName() === 'android';

export const setStatusBarContent = (tone: 'light' | 'dark'): void =>
  StatusBar.setBarStyle(tone === 'light' ? 'light-content' : 'dark-content');

export function setStatusBarBackground(color: string): void {
  if (IS_ANDROID) StatusBar.setBackgroundColor(color);
}

export function drawUnderStatusBar(isUnder: boolean): void {
  if (IS_ANDROID) StatusBar.setTranslucent(isUnder);
}

export const hideStatusBar = (isHidden: boolean): void => StatusBar.setHidden(isHidden);
