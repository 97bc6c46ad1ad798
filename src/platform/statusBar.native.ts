import { StatusBar } from 'react-native';

export const setStatusBarContent = (content: 'light' | 'dark'): void =>
  StatusBar.setBarStyle(content === 'light' ? 'light-content' : 'dark-content');

export const setStatusBarHidden = (isHidden: boolean): void => StatusBar.setHidden(isHidden);
