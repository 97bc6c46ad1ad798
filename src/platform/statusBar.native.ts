import { StatusBar } from 'react-native';

export const setStatusBarContent = (tone: 'light' | 'dark'): void =>
  StatusBar.setBarStyle(tone === 'light' ? 'light-content' : 'dark-content');

export const hideStatusBar = (isHidden: boolean): void => StatusBar.setHidden(isHidden);
