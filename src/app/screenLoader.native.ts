import type { ComponentType } from 'react';
import * as screens from './screens';

/** On phones all screens are in the app, and each loads when its page is first opened. */
export const screen = (name: keyof typeof screens) => () => screens[name] as ComponentType;

export const loadScreens = async () => screens;

export const prepareScreens = () => () => {};
