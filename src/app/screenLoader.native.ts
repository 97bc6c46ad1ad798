import type { ComponentType } from 'react';
import * as screens from './screens';

// On phones, the app contains all screens, so it doesn't preload them. Each one loads when its page first opens.

export const lazyScreen = (name: keyof typeof screens) => () => screens[name] as ComponentType;

export const loadScreens = async () => screens;

export const preloadScreens = () => () => {};
