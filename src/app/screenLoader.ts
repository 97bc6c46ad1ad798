import { lazy, type ComponentType } from 'react';
import { logIfBug } from '@/utils/caughtErrors';

type Screens = typeof import('./screens');

/** Gives the initial tab time to render its visible part. */
const PRELOAD_DELAY = 1000;
const RETRY_DELAY = 2000;

let screens: Screens | undefined;

/**
 * Loads all screens except for the initial tab. Browsers load them as a separate file, which comes from the same server
 * as the app. So if that fails, this simply retries until it succeeds.
 */
export async function loadScreens(): Promise<Screens> {
  const retry = (error: unknown) => {
    logIfBug(error);
    return new Promise((resolve) => setTimeout(resolve, RETRY_DELAY)).then(loadScreens);
  };
  return (screens ??= await import('./screens').catch(retry));
}

export function preloadScreens(): () => void {
  const timer = setTimeout(loadScreens, PRELOAD_DELAY);
  return () => clearTimeout(timer);
}

/** Returns a getter for a screen's component. Pages opened before the screens have loaded show a loader. */
export function lazyScreen(name: keyof Screens): () => ComponentType {
  const lazyComponent = lazy(async () => ({ default: (await loadScreens())[name] as ComponentType }));
  let component: ComponentType | undefined;
  // Keep returning the same component, because another one would remount an open page.
  return () => (component ??= (screens?.[name] as ComponentType) ?? lazyComponent);
}
