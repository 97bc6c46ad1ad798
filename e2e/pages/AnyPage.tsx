/// <reference types="expo/types/metro-require" />
import type { ComponentType } from 'react';

// All test pages share one build, so tests choose a page by setting `strimzoPage` before the app starts.
const requirePage = require.context('.', false, /^\.\/(?!AnyPage).*\.tsx$/);
const { App: Page } = requirePage(`./${window.strimzoPage}`) as { App: ComponentType };

export const App = Page;

declare global {
  interface Window {
    strimzoPage?: string;
  }
}
