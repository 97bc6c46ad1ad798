import { lazy, type ComponentType } from 'react';
import { logIfBug } from '@/utils/caughtErrors';

type Screens = typeof import('./screens');

/** By then, the first tab has rendered its visible part. */
const PRELOAD_DELAY = 1000;
const RETRY_DELAY = 2000;

let screens: Screens | undefined;

/** Loads all screens but the first, which browsers fetch as a separate bundle. Retries until it succeeds. */
export async function loadScreens(): Promise<Screens> {
  const tryAgain = (error: unknown) => {
    logIfBug(error);
    return new Promise((resolve) => setTimeout(resolve, RETRY_DELAY)).then(loadScreens);
  };
  return (screens ??= await import('./screens').catch(tryAgain));
}

/** Preloads the screens once the first tab has had time to render. Returns a function that cancels this. */
export function prepareScreens(): () => void {
  const timer = setTimeout(loadScreens, PRELOAD_DELAY);
  return () => clearTimeout(timer);
}

/** Returns a getter for a screen's component. Pages opened before the screens have loaded show a loader. */
export function screen(name: keyof Screens): () => ComponentType {
  const late = lazy(async () => ({ default: (await loadScreens())[name] as ComponentType }));
  let component: ComponentType | undefined;
  // Keep returning the same component, as another one would remount an open page.
  return () => (component ??= (screens?.[name] as ComponentType) ?? late);
}
